#include "panels/meta/PrivacyPanel.h"

#include <gtest/gtest.h>

#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "panels/GUIConst.h"
#include "support/archive/Account.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UBaseText.h"

using namespace Vantorel;

namespace {

struct TrackedAccount : test::Account {
    void Track(std::string_view event) override { tracked += event; }
    std::string Pid() override { return pid; }
    std::string tracked, pid = "4711";
};

class PrivacyPanelTest : public test::HomeUiTest {
protected:
    PrivacyPanelTest() {
        SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
        SceneController::Instance()->agree = false;
        panel = &Open<PrivacyPanel>(GUIConst::PRIVACY_PANEL);
    }
    void ChooseAge(int age) {
        Tap(*panel->ageBtn);
        Run(0.5f);
        if (age > 0) panel->loopList->SelectItem(age - 1, true);
        Run(0.5f);
        Tap(Widget("PrivacyPanel/tanchuang/Background"), {0, 800});
    }
    TrackedAccount account;
    PrivacyPanel* panel;
};

TEST_F(PrivacyPanelTest, WhoIsYoungerThan16CannotAgree) {
    ChooseAge(0);
    EXPECT_EQ(panel->ageBtn->Title()->Text(), "16");
    EXPECT_FALSE(panel->ageWnd->IsActive());
    ChooseAge(15);
    EXPECT_EQ(panel->ageBtn->Title()->Text(), "15");
    Tap(*panel->agreeBtn);
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::CHECK_BOX));
    EXPECT_FALSE(SaveUtil::HasAgreePrivacy());
    EXPECT_EQ(account.tracked, "");
    Run(0.5f);
    Tap("CheckBox/ButtonLayout/Ok");
    ASSERT_TRUE(Panels().HasUIIns(GUIConst::PRIVACY_PANEL));
    ChooseAge(16);
    Tap(*panel->agreeBtn);
    EXPECT_TRUE(SaveUtil::HasAgreePrivacy());
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::PRIVACY_PANEL));
    EXPECT_EQ(account.tracked, "af_complete_protocol");
    EXPECT_FALSE(SceneController::Instance()->agree);  // only needed as long as the account is unknown
    EXPECT_FALSE(SceneController::IsChangingScene());
}

TEST_F(PrivacyPanelTest, ASecondTapMakesNobodyYounger) {
    for (float side : {-120.0f, 100.0f}) {  // the second tap hits the open picker; in the next round it falls beside the picker and closes it
        for (int i = 0; i < 2; ++i) Tap(*panel->ageBtn, {side, 0});
        Run(1);
        panel->ageWnd->SetActive(false);
        Tap(*panel->ageBtn);
        Run(1);
        EXPECT_EQ(panel->ageBtn->Title()->Text(), "16") << side;
        panel->Close();
        panel = &Open<PrivacyPanel>(GUIConst::PRIVACY_PANEL);
    }
}

TEST_F(PrivacyPanelTest, TheAgeThatIsChosenStandsInItsFrame) {
    Tap(*panel->ageBtn);
    Run(0.5f);
    auto& list = *panel->loopList;
    Press(list);
    for (float pull : {15.0f, 30.0f, 45.0f}) Move(list, {0, pull});  // by less than half the distance of two numbers
    Run(0.5f);
    Lift();
    Run(1);
    const Lumora::UButton* chosen = list.GetChildAt(list.SelectedIndex());
    ASSERT_TRUE(chosen);
    EXPECT_NEAR(test::PlaceOnScreen(*chosen).y, test::PlaceOnScreen(list).y, 1);
}

TEST_F(PrivacyPanelTest, WhoClosesTheRollingDrumHasTheAgeInItsFrame) {
    Tap(*panel->ageBtn);
    Run(0.5f);
    Drag(*panel->loopList, {0, -200}, {0, 240});
    Run(0.3f);
    ASSERT_EQ(panel->ageBtn->Title()->Text(), "16") << "it still rolls";
    Tap("PrivacyPanel/tanchuang/Ok");
    EXPECT_FALSE(panel->ageWnd->IsActive());
    EXPECT_GT(std::stoi(panel->ageBtn->Title()->Text()), 16);
}

TEST_F(PrivacyPanelTest, AnAgreementWaitsForTheAccount) {
    account.pid = SaveUtil::NO_ACCOUNT;
    Tap(*panel->agreeBtn);
    EXPECT_TRUE(SceneController::Instance()->agree) << "logged in, but the game's server hasn't answered yet";

    SceneController::Instance()->agree = account.isIn = false;
    panel = &Open<PrivacyPanel>(GUIConst::PRIVACY_PANEL);
    Run(0.5f);
    SaveUtil::SetBool(SaveConst::keyEverEnterGame, false);
    Tap(*panel->agreeBtn);  // a player who selects no age counts as old enough
    EXPECT_TRUE(SceneController::Instance()->agree);
    EXPECT_TRUE(SaveUtil::GetBool(SaveConst::keyEverEnterGame));
    EXPECT_TRUE(SceneController::IsChangingScene());  // into the first battle
}

}  // namespace
