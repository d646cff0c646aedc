#include "panels/meta/SelectSkillPanel.h"

#include "archive/ArchiveUtil.h"
#include "core/Constants.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/meta/ChipPanel.h"

namespace Vantorel {

REGISTER_COMPONENT(CharacterSkillCell)
REGISTER_COMPONENT(SelectSkillPanel)

// --- A skill ---

void CharacterSkillCell::Init(CharacterSkill skillType, ItemType itemType) {
    skill = skillType;
    const ItemConfig* shown = DataManager::resource().GetConfig(itemType);
    if (!shown) return;
    skillIcon->SetSprite(shown->Icon.Get());
    nameText->SetTextId(shown->NameKey);
    detailText->SetTextId(shown->DescriptionKey);
    skillButton->TryChangePage("rarity", static_cast<int>(shown->rarity), true);
    SetUsable(*equiptButton, skill != ArchiveUtil::Skill().currentSelect, Language::AlreadyBought);
    OnClick(*equiptButton, this, &CharacterSkillCell::OnEquipt);
}

void CharacterSkillCell::OnEquipt() {
    ArchiveUtil::Skill().SelectSkill(skill);
    UIManager& panels = *UIManager::Instance();
    panels.CloseUI(GUIConst::SELECT_SKILL_PANEL);
    if (auto* chips = panels.Get<ChipPanel>(GUIConst::CHIP_PANEL)) chips->RefreshSkill();
}

// --- The panel ---

void SelectSkillPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(closeButton, "CommonTanKuangBg/CommonCloseBtn");
    Bind(prefab_, "CommonTanKuangBg/LayoutBox/CharacterSkillCell");
    prefab_->SetVisibility(Lumora::EVisibility::Collapsed);
}

void SelectSkillPanel::OnFirstFrame() {
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    for (int number = static_cast<int>(CharacterSkill::ElementFire); number <= static_cast<int>(CharacterSkill::ElementThunder); ++number) {
        auto skill = static_cast<CharacterSkill>(number);
        if (!ArchiveUtil::Skill().CheckSkill(skill)) continue;
        auto& cell = skills.emplace_back(CopyOf(*prefab_).GetObject().Get<CharacterSkillCell>());
        cell->Init(skill, ElementConst::ItemOf(static_cast<ElementType>(number)));
    }
}

}  // namespace Vantorel
