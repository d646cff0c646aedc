#include "panels/meta/ChooseRecordPanel.h"

#include "panels/GUIConst.h"
#include "support/panels/GameUiTest.h"
#include "ui/drawables/UText.h"

using namespace Vantorel;

namespace {

using ChooseRecordPanelTest = test::HomeUiTest;

TEST_F(ChooseRecordPanelTest, EachSideTakesItsRecordAndEndsTheQuestion) {
    for (std::string side : {"Here", "Server"}) {
        std::string taken;
        auto records = std::make_shared<ChooseRecordInfo>();
        records->here = {.level = "1-2", .coins = 5, .playedAt = START, .take = [&] { taken += "Here"; }};
        records->server = {.level = "4-1", .coins = 1200, .playedAt = START - 3 * 86400, .take = [&] { taken += "Server"; }};
        EXPECT_TRUE(PanelPort::Get().OpenUI(GUIConst::CHOOSE_RECORD_PANEL, records));
        EXPECT_FALSE(PanelPort::Get().OpenUI(GUIConst::CHOOSE_RECORD_PANEL, records)) << "one question at a time";
        Step();
        EXPECT_EQ(Widget<Lumora::UText>("ChooseRecordPanel/Server/Level").Text(), "Level 4-1");
        EXPECT_EQ(Widget<Lumora::UText>("ChooseRecordPanel/Server/Played").Text(), "Played 3 days ago");
        Tap("ChooseRecordPanel/" + side + "/Take");
        EXPECT_EQ(taken, "") << "the player can't have seen the question yet";
        Run(0.7f);
        Tap("ChooseRecordPanel/" + side + "/Take");
        EXPECT_EQ(taken, side);
        EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHOOSE_RECORD_PANEL));
    }
}

TEST_F(ChooseRecordPanelTest, TheQuestionWaitsUntilAPrizeWasSeen) {
    for (const char* prize : {GUIConst::REWARD_PANEL, GUIConst::CHIP_UNBOX_PANEL}) {
        Open<BasePanel>(prize);
        EXPECT_FALSE(PanelPort::Get().OpenUI(GUIConst::CHOOSE_RECORD_PANEL, std::make_shared<ChooseRecordInfo>())) << prize;
        Panels().CloseUI(prize);
    }
    Panels().SpawnSystem(nullptr, {}, {}, {});
    EXPECT_FALSE(PanelPort::Get().OpenUI(GUIConst::CHOOSE_RECORD_PANEL, std::make_shared<ChooseRecordInfo>())) << "the next one is on its way";
    Run(1.1f);
    EXPECT_TRUE(PanelPort::Get().OpenUI(GUIConst::CHOOSE_RECORD_PANEL, std::make_shared<ChooseRecordInfo>()));
}

}  // namespace
