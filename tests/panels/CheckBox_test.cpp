#include "panels/CheckBox.h"

#include "archive/PanelInfos.h"
#include "core/Language.h"
#include "panels/GUIConst.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

std::shared_ptr<CheckBoxInfo> Question(std::string& answers, CheckMode mode = CheckMode::OkAndCancel) {
    auto question = std::make_shared<CheckBoxInfo>();
    question->mode = mode;
    question->content = Language::LeaveBattle;
    auto answer = [&answers](const char* word) {
        return [&answers, word] { answers += std::string(word) + (UIManager::Instance()->HasUIIns(GUIConst::CHECK_BOX) ? " too early;" : ";"); };
    };
    question->onConfirm = answer("yes");
    question->onCancel = answer("no");
    return question;
}

using CheckBoxTest = test::HomeUiTest;

TEST_F(CheckBoxTest, AnAnswerClosesTheBoxAndThenActs) {
    std::string answers;
    Open<CheckBox>(GUIConst::CHECK_BOX, Question(answers));
    Tap("CheckBox/ButtonLayout/Ok");
    Open<CheckBox>(GUIConst::CHECK_BOX, Question(answers));
    Tap("CheckBox/ButtonLayout/Cancel");
    EXPECT_EQ(answers, "yes;no;");

    EXPECT_FALSE(Open<CheckBox>(GUIConst::CHECK_BOX, Question(answers, CheckMode::Ok)).cancelButton->IsVisible());
    Tap("CheckBox/ButtonLayout/Ok");
    EXPECT_EQ(answers, "yes;no;yes;");
}

TEST_F(CheckBoxTest, AQuestionThatOpensByItselfIsAnsweredOnceSeen) {
    std::string first, second;
    EXPECT_TRUE(PanelPort::Get().OpenUI(GUIConst::CHECK_BOX, Question(first)));
    EXPECT_FALSE(PanelPort::Get().OpenUI(GUIConst::CHECK_BOX, Question(second))) << "nobody asks into an open box";
    Step();
    Tap("CheckBox/ButtonLayout/Cancel");
    EXPECT_EQ(first, "") << "the player was tapping there before";
    Run(0.7f);
    Tap("CheckBox/ButtonLayout/Ok");
    EXPECT_EQ(first + second, "yes;");
}

using CheckBoxInBattleTest = test::BattleUiTest;

TEST_F(CheckBoxInBattleTest, TheRulesDoNotAskInABattle) {
    std::string answers;
    EXPECT_FALSE(PanelPort::Get().OpenUI(GUIConst::CHECK_BOX, Question(answers)));
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHECK_BOX));
}

}  // namespace
