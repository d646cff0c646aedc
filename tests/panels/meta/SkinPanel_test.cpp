#include "panels/meta/SkinPanel.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/UnlockArchive.h"
#include "core/Language.h"
#include "engine/canvas/Canvas.h"
#include "panels/FlyHint.h"
#include "panels/GUIConst.h"
#include "panels/TabPanel.h"
#include "panels/meta/ChipEquipPanel.h"
#include "panels/meta/SkinTabPanel.h"
#include "support/panels/GameUiTest.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Vantorel;

namespace {

class SkinPanelTest : public test::HomeUiTest {
protected:
    SkinPanelTest() {
        for (ExternalSystem feature : {ExternalSystem::Skin, ExternalSystem::Chip}) ArchiveUtil::UnlockSystemData().Unlock(feature);
    }

    void GoTo(TabType tab) {
        Panels().Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
        Run(0.3f);
    }
    SkinPanel& OpenLooks() {
        GoTo(TabType::Skin);
        return *Panels().Get<SkinPanel>(GUIConst::SKIN_PANEL);
    }
    static SkinListItem& Look(const SkinPanel& panel, int index) { return dynamic_cast<SkinListItem&>(*panel.skinList->GetData(index)); }
    /// Returns the name of the character's template on the stage. Empty if there is no character.
    static std::string OnStage(const SkinView& view) {
        auto figures = view.GetObject().GetAllInChildren<CharacterBaseSkin>();
        EXPECT_LE(figures.size(), 1u);
        return figures.empty() ? "" : figures[0]->GetObject().Name();
    }
    static CharacterSkin Worn() { return ArchiveUtil::PlayerData().character.skin.selectedSkin; }
};

TEST_F(SkinPanelTest, WhoIsChosenIsTheCharacterFromThenOn) {
    EXPECT_EQ(Look(OpenLooks(), 0).type, CharacterSkin::MaleDeath);
    EXPECT_TRUE(Look(OpenLooks(), 0).selected);
    EXPECT_EQ(Look(OpenLooks(), 1).type, CharacterSkin::FemaleDeath);
    EXPECT_EQ(ArchiveUtil::Record().Query("ItemUse_All").Query(RecTime::Global, RecVal::Sum), 0) << "who only looks puts nothing on";
    Tap(*OpenLooks().skinList->GetChildAt(1));
    EXPECT_EQ(Worn(), CharacterSkin::MaleDeath) << "nobody has her yet";

    GoTo(TabType::Home);
    ItemUtil::Get(ItemType::NewSkin, 1);
    auto& panel = OpenLooks();
    EXPECT_TRUE(Lumora::RedDotMgr::GetRedDotIsShown("SkinFemaleDeath"));
    EXPECT_EQ(OnStage(*panel.skinRoot), "Tovik");
    EXPECT_FALSE(CharacterManager::currentCharacterBuffs().Find(512));
    Tap(*panel.skinList->GetChildAt(1));
    EXPECT_EQ(Worn(), CharacterSkin::FemaleDeath);
    EXPECT_TRUE(CharacterManager::currentCharacterBuffs().Find(512)) << "with her comes her own buff";
    EXPECT_EQ(OnStage(*panel.skinRoot), "Mira");
    EXPECT_EQ(panel.nameText->Text(), Language::GetTextByKey("item_600002_name"));
    EXPECT_FALSE(Look(panel, 0).selected);
    EXPECT_FALSE(Lumora::RedDotMgr::GetRedDotIsShown("SkinFemaleDeath"));
}

TEST_F(SkinPanelTest, ALockedCharacterLeadsToTheRewardOnceItsTaskIsDone) {
    auto way = [&] { return OpenLooks().skinList->GetChildAt(1)->GetChildWithPath<Lumora::UText>("Way/Title")->Text(); };
    EXPECT_EQ(way(), "Win level 3-3");
    GoTo(TabType::Home);
    ArchiveUtil::InsertRecord("LevelVictory_MainLine_3_3", 1, true);
    EXPECT_EQ(way(), "Claim");
    Tap(*OpenLooks().skinList->GetChildAt(1));
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::ACHIEVEMENT_PANEL));
}

TEST_F(SkinPanelTest, OpensThoughItsPageIsAlreadyTheFirst) {
    engine::Ref<SkinPanel> looks = &OpenLooks();
    ASSERT_TRUE(looks);
    Tap("SkinTabPanel/SourceLayout/Widget/grayBg/Tab2");
    EXPECT_TRUE(Panels().HasUIIns(GUIConst::CHIP_PANEL));
    EXPECT_EQ(OnStage(*looks->skinRoot), "") << "nobody shines through";
    ArchiveUtil::UpgradeCharaacterBuff({501, 0, 1});
    Tap("SkinTabPanel/SourceLayout/Widget/grayBg/Tab1");
    EXPECT_TRUE(looks && looks->IsActive());
    EXPECT_EQ(OnStage(*looks->skinRoot), "Tovik");
    EXPECT_EQ(looks->entryText->Text(), std::to_string(CharacterManager::currentCharacterBuffs().buffs.size())) << "filled anew";
}

TEST_F(SkinPanelTest, TheSummaryIsWhatABattleBeginsWith) {
    OpenLooks();
    const auto& tab = *Panels().Get<SkinTabPanel>(GUIConst::SKIN_TAB_PANEL);
    CharacterManager::RaiseAbility(UpgrageType::Normal);
    EXPECT_EQ(tab.attackText->Text(), "10.3") << "each step is seen";
    for (int step = 1; step < 20; ++step) CharacterManager::RaiseAbility(UpgrageType::Normal);  // +30 % attack and 40 more hit points
    EXPECT_EQ(tab.attackText->Text(), "13");
    EXPECT_EQ(tab.hpText->Text(), "140");
}

TEST_F(SkinPanelTest, ALockedScreenSaysWhatOpensIt) {
    OpenLooks();
    Tap("SkinTabPanel/SourceLayout/Widget/grayBg/Tab3");
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::CIRCUIT_PANEL));
    EXPECT_EQ(Panels().canvas->GetObject().GetAllInChildren<FlyHint>().size(), 1u);
    EXPECT_EQ(test::NewestToast(), "Opens after 2 wins");
}

TEST_F(SkinPanelTest, TheButtonListsTheCharactersBuffs) {
    ArchiveUtil::UpgradeCharaacterBuff({501, 0, 1});
    OpenLooks();
    Tap("SkinPanel/ifo3/Entries");
    std::vector<std::string> lines;
    for (const Lumora::UText* line : Widget("ActivatedEntryPanel/ScrollRect/View/Content").GetObject().GetAllInChildren<Lumora::UText>())
        if (line->IsVisible()) lines.push_back(line->Text());
    EXPECT_EQ(lines.size(), CharacterManager::currentCharacterBuffs().buffs.size());
    EXPECT_TRUE(!lines.empty() && std::ranges::none_of(lines, &std::string::empty));
}

TEST_F(SkinPanelTest, TheFigureShowsItsSkillOnce) {
    ItemUtil::Get(ItemType::CharacterSkillThunder, 1);
    ArchiveUtil::Skill().SelectSkill(CharacterSkill::ElementThunder);
    auto& view = *OpenLooks().skinRoot;
    auto& lamp = *dynamic_cast<TovikSkin&>(*view.Figure()).lamp;
    engine::Color plain = lamp.color;
    Run(2);
    EXPECT_EQ(lamp.color, plain);
    Run(1);
    EXPECT_NE(lamp.color, plain);
    Run(6);
    EXPECT_EQ(lamp.color, plain);

    view.ShowSkill(CharacterSkill::ElementThunder);
    Run(0.5f);
    view.Show(CharacterSkin::MaleDeath);
    Run(3);
    EXPECT_EQ(dynamic_cast<TovikSkin&>(*view.Figure()).lamp->color, plain) << "a new figure has nothing of the old one's show";
}

TEST_F(SkinPanelTest, PopupsCoverTheFigureAndItsPanelDoesNot) {
    OpenLooks();
    Tap("SkinTabPanel/SourceLayout/Widget/grayBg/Tab2");
    auto canvasOf = [&](const char* id) { return Panels().GetUIIns(id)->root->OverrideSortingCanvas()->PlaceInDrawing(); };
    auto info = std::make_shared<ChipEquipInfo>();
    ArchiveUtil::Chip().UpgradeOrGetNewChip(1001);
    info->chipData = ChipData::AsOwned(1001);
    Open<ChipEquipPanel>(GUIConst::CHIP_EQUIP_PANEL, info);
    Panels().OpenUI(GUIConst::SETUP_PANEL);
    auto pictures = Widget("ChipPanel/SkinRoot").GetObject().GetAllInChildren<engine::Renderer>();
    ASSERT_FALSE(pictures.empty());
    for (const engine::Renderer* picture : pictures) {
        EXPECT_GT(picture->PlaceInDrawing(), canvasOf(GUIConst::CHIP_PANEL)) << picture->GetObject().Path();
        EXPECT_LT(picture->PlaceInDrawing(), canvasOf(GUIConst::CHIP_EQUIP_PANEL)) << picture->GetObject().Path();
        EXPECT_LT(picture->PlaceInDrawing(), canvasOf(GUIConst::SETUP_PANEL)) << picture->GetObject().Path();
    }
}

}  // namespace
