// What a double click costs, and what it leaves on the screen.
#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/UnlockArchive.h"
#include "panels/GUIConst.h"
#include "panels/meta/CircuitPopoutPanel.h"
#include "panels/meta/PlayPanel.h"
#include "panels/meta/TalentPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class DoubleClickTest : public test::HomeUiTest {
protected:
    DoubleClickTest() {
        for (ItemType item : {ItemType::Diamond, ItemType::Coin, ItemType::Vitality}) ItemUtil::Get(item, 5000);
        ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::ClearBricks);
        ArchiveUtil::afkData().Init();
    }
    /// Taps a place instead of a widget, because the first tap may have closed the widget.
    void TapAt(engine::Vector2 place) {
        for (auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
            Touch(phase, place);
            Step(3);
        }
    }
};

TEST_F(DoubleClickTest, PaysOnceAndLeavesWhatItBringsToBeSeen) {
    const LevelNumber& level = SceneController::GetLevels(LevelType::MainLine)[0];
    const struct {
        const char* panel;
        std::shared_ptr<BaseInfo> info;
        const char* button;
        ItemType price;
        const char* shows;
    } CASES[] = {
        {GUIConst::VITALITY_PANEL, nullptr, "TanKuang1/button", ItemType::Diamond, GUIConst::REWARD_PANEL},
        {GUIConst::OFFLINE_FAST_PANEL, nullptr, "BuyBtn", ItemType::Vitality, GUIConst::REWARD_PANEL},
        {GUIConst::PLAY_PANEL, std::make_shared<PlayInfo>(LevelType::MainLine, 0, level), "tankuangcommon/Items/reward/First/Button/Title",
         ItemType::Diamond, GUIConst::REWARD_PANEL},
        {GUIConst::CIRCUIT_POPOUT_PANEL, std::make_shared<CircuitPopoutInfo>(CircuitNodeData(1, 1).id), "ButtonLayout/UpgradeButton", ItemType::Coin,
         GUIConst::MAIN_PANEL},
        {GUIConst::SHOP_PANEL, nullptr, "Mall/ScrollRect/View/Content/kaibaoxiang/NormalEgg/Buy", ItemType::Diamond, GUIConst::REWARD_PANEL},
    };
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.panel);
        Open<BasePanel>(each.panel, each.info);
        Run(0.7f);
        const engine::Vector2 button = test::PlaceOnScreen(Widget(std::string(each.panel) + "/" + each.button));
        const int before = ItemUtil::Count(each.price);
        TapAt(button);
        const int after = ItemUtil::Count(each.price);
        EXPECT_LT(after, before);
        TapAt(button);
        EXPECT_EQ(Panels().GetCurrentPanel(), each.shows);
        Run(1);
        for (int half = 0; half < 2; ++half) TapAt(button);  // closes the reward panel, if it is open, but must not press the button behind it
        EXPECT_FALSE(Panels().HasUIIns(GUIConst::REWARD_PANEL));
        EXPECT_EQ(ItemUtil::Count(each.price), after);
        Panels().CloseDownTo(GUIConst::MAIN_PANEL);
        Run(1);
    }
}

TEST_F(DoubleClickTest, RaisesAnAbilityByOneLevel) {
    auto& panel = Open<TalentPanel>(GUIConst::TALENT_PANEL);
    Run(0.5f);
    Tap(*panel.abilities[UpgrageType::Normal]);
    Run(0.5f);
    const engine::Vector2 button = test::PlaceOnScreen(*panel.upgradeButton);
    for (int half = 0; half < 2; ++half) TapAt(button);
    EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Normal), 1);
    Run(0.5f);
    TapAt(button);
    EXPECT_EQ(ArchiveUtil::AbilityLevel(UpgrageType::Normal), 2);
}

TEST_F(DoubleClickTest, LeavesOpenWhatItHasOpenedWithinAPanel) {
    const struct {
        const char *panel, *button, *opened;
    } CASES[] = {
        {GUIConst::PRIVACY_PANEL, "CommonTanKuangBg/AgeButton", "tanchuang"},
        {GUIConst::SETUP_PANEL, "Themain/CommonTanKuangBg/SettingButton", "Language"},
        {GUIConst::BUFF_PANEL, "shaixuanBtn", "shaixuanBtn/xialakuang"},
    };
    for (const auto& [panel, button, opened] : CASES) {
        Open<BasePanel>(panel);
        Run(0.5f);
        const std::string root = std::string(panel) + "/";
        const engine::Vector2 place = test::PlaceOnScreen(Widget(root + button));
        for (int half = 0; half < 2; ++half) TapAt(place);
        EXPECT_TRUE(Widget(root + opened).IsVisible()) << panel;
        Panels().CloseDownTo(GUIConst::MAIN_PANEL);
        Run(1);
    }
}

}  // namespace
