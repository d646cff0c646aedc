#include "panels/meta/ChipPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/UnlockArchive.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/TabPanel.h"
#include "panels/meta/ChipEquipPanel.h"
#include "panels/meta/SkinTabPanel.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

class ChipPanelTest : public test::HomeUiTest {
protected:
    ChipPanelTest() { ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::Chip); }

    ChipPanel& OpenChips(std::initializer_list<int> owned) {
        for (int chip : owned) ArchiveUtil::Chip().UpgradeOrGetNewChip(chip);
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Skin);
        Run(0.3f);
        return *Panels().Get<ChipPanel>(GUIConst::CHIP_PANEL);
    }
    /// Opens the panel that offers to equip a chip, and accepts.
    void Wear(int chip) {
        auto info = std::make_shared<ChipEquipInfo>();
        info->chipData = ChipData::AsOwned(chip);
        info->buttonEvent = ChipButtonEvent::equipEvent;
        Open<ChipEquipPanel>(GUIConst::CHIP_EQUIP_PANEL, info);
        Tap("ChipEquipPanel/ChipEquip/EquipButton");
        Run(0.4f);  // so that the next tap is no double tap
    }
    static int Worn(EquipPos pos) { return ArchiveUtil::Chip().equippedChips.Get(pos); }
};

TEST_F(ChipPanelTest, AWornChipMakesTheCharacterStronger) {
    auto& chips = OpenChips({1001});
    std::string before = Panels().Get<SkinTabPanel>(GUIConst::SKIN_TAB_PANEL)->attackText->Text();
    float attack = CharacterManager::currentGlobalGroup().atk;
    Wear(1001);
    EXPECT_EQ(Worn(EquipPos::Left1), 1001);
    EXPECT_GT(CharacterManager::currentGlobalGroup().atk, attack);
    EXPECT_NE(Panels().Get<SkinTabPanel>(GUIConst::SKIN_TAB_PANEL)->attackText->Text(), before);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHIP_EQUIP_PANEL));

    Tap(*chips.Slot(EquipPos::Left1).button);
    Tap("ChipEquipPanel/ChipEquip/EquipButton");
    EXPECT_EQ(Worn(EquipPos::Left1), 0);
    EXPECT_TRUE(chips.Slot(EquipPos::Left1).Empty());
    EXPECT_FLOAT_EQ(CharacterManager::currentGlobalGroup().atk, attack);
}

TEST_F(ChipPanelTest, AFreeSlotTakesTheChipAndFullOnesAsk) {
    auto& chips = OpenChips({1001, 1002, 1003, 1004, 1005});
    for (int chip : {1001, 1002, 1003, 1004}) Wear(chip);
    EXPECT_EQ(Worn(EquipPos::Right2), 1004);
    EXPECT_FALSE(chips.maskButton->GetObject().IsActive());

    Wear(1005);
    EXPECT_TRUE(chips.maskButton->GetObject().IsActive());
    Press(*chips.maskButton, {0, -400});
    Lift();
    EXPECT_FALSE(chips.maskButton->GetObject().IsActive());
    Tap(*chips.Slot(EquipPos::Right1).button);
    EXPECT_EQ(Panels().Get<ChipEquipPanel>(GUIConst::CHIP_EQUIP_PANEL)->Info<ChipEquipInfo>()->chipData.id, 1002) << "its own chip again";
    Tap("ChipEquipPanel/ChipEquip/CommonCloseBtn");

    Wear(1005);
    Tap(*chips.Slot(EquipPos::Right1).button);
    EXPECT_EQ(Worn(EquipPos::Right1), 1005);
    EXPECT_FALSE(chips.maskButton->GetObject().IsActive());
}

TEST_F(ChipPanelTest, AChipThatIsGoneFromTheGameLeavesItsSlotFree) {
    constexpr int GONE = 1999;
    ArchiveUtil::Chip().allChips.Add(GONE, {GONE, 2});
    ArchiveUtil::Chip().equippedChips.Set(EquipPos::Left1, GONE);
    auto& chips = OpenChips({1001});
    EXPECT_TRUE(chips.Slot(EquipPos::Left1).Empty());
    Wear(1001);
    EXPECT_EQ(Worn(EquipPos::Left1), 1001);
}

TEST_F(ChipPanelTest, OnlyALegendaryChipShinesInItsSlot) {
    constexpr int EPIC = 1006, LEGENDARY = 1008;
    auto& chips = OpenChips({EPIC, LEGENDARY});
    for (int chip : {EPIC, LEGENDARY}) Wear(chip);
    EXPECT_FALSE(chips.Slot(EquipPos::Left1).effect->IsActive());
    EXPECT_TRUE(chips.Slot(EquipPos::Right1).effect->IsActive());
}

TEST_F(ChipPanelTest, TheHintBelowTheChipsIsThereInTheFirstFrame) {
    ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Skin);
    Step();
    EXPECT_TRUE(Widget("ChipPanel/Empty").IsVisible());
}

TEST_F(ChipPanelTest, AnEmptySlotSaysHowItIsFilled) {
    auto& chips = OpenChips({1001});
    Tap(*chips.Slot(EquipPos::Left1).button);
    EXPECT_EQ(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().size(), 1u);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHIP_EQUIP_PANEL));
}

TEST_F(ChipPanelTest, WithoutAChipTheSlotsAreLocked) {
    auto& chips = OpenChips({});
    EXPECT_EQ(chips.Slot(EquipPos::Left1).button->CurrentPage("lock"), 1);
    Tap(*chips.Slot(EquipPos::Left1).button);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHIP_EQUIP_PANEL));
    Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(TabType::Home);  // closes the panel without an error in the log
    Step();
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CHIP_PANEL));
}

TEST_F(ChipPanelTest, ItsChestsLeadToTheShopUntilItsLastLevel) {
    OpenChips({1001});
    auto open = [this] {
        auto info = std::make_shared<ChipEquipInfo>();
        info->chipData = ChipData::AsOwned(1001);
        Open<ChipEquipPanel>(GUIConst::CHIP_EQUIP_PANEL, info);
    };
    open();
    Tap("ChipEquipPanel/ChipEquip/UpgradeButton");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::SHOP_PANEL);

    Run(0.4f);  // so that the next tap is no double tap
    while (ArchiveUtil::Chip().CheckUpgrade(1001)) ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    open();
    Tap("ChipEquipPanel/ChipEquip/UpgradeButton");
    EXPECT_EQ(Panels().GetCurrentPanel(), GUIConst::CHIP_EQUIP_PANEL);
}

}  // namespace
