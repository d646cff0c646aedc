#include "panels/meta/SelectSkillPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "core/Language.h"
#include "panels/GUIConst.h"
#include "support/panels/GameUiTest.h"

using namespace Vantorel;

namespace {

using SelectSkillPanelTest = test::HomeUiTest;

TEST_F(SelectSkillPanelTest, OffersWhatThePlayerHas) {
    auto& alone = Open<SelectSkillPanel>(GUIConst::SELECT_SKILL_PANEL);
    ASSERT_EQ(alone.skills.size(), 1u);
    EXPECT_FALSE(alone.skills[0]->equiptButton->Interactable()) << "it is in use";
    Tap("SelectSkillPanel/CommonTanKuangBg/CommonCloseBtn");

    for (ItemType skill : {ItemType::CharacterSkillThunder, ItemType::CharacterSkillWind}) ItemUtil::Get(skill, 1);
    auto& panel = Open<SelectSkillPanel>(GUIConst::SELECT_SKILL_PANEL);
    ASSERT_EQ(panel.skills.size(), 3u);
    EXPECT_EQ(panel.skills[1]->nameText->Text(), Language::GetTextByKey("item_700004_name"));
    Run(0.5f);
    Tap(*panel.skills[1]->equiptButton);
    EXPECT_EQ(ArchiveUtil::Skill().currentSelect, CharacterSkill::ElementWind);
    EXPECT_FALSE(Panels().HasUIIns(GUIConst::SELECT_SKILL_PANEL));
}

}  // namespace
