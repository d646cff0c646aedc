#include "panels/meta/ChipPanel.h"

#include "archive/ArchiveUtil.h"
#include "archive/CharacterArchive.h"
#include "archive/CharacterManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/GuideConst.h"
#include "panels/GuideManager.h"
#include "panels/SoundEvent.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(ChipGroup)
REGISTER_COMPONENT(ChipPanel)

// --- Chips of one rarity ---

void ChipGroup::Init(Rarity rarity) {
    engine::Object& layout = *GetObject().FindChild("layout");
    auto& cell = *layout.FindChild("ChipButton")->Get<Lumora::UButton>();
    cell.SetVisibility(Lumora::EVisibility::Collapsed);
    for (const auto& [id, chip] : ArchiveUtil::Chip().allChips) {
        if (!chip.chip() || chip.rarity() != rarity) continue;
        auto& made = *CopyOf(cell).GetObject().Get<ChipButton>();
        made.Init(&chip, true, ChipButtonEvent::equipEvent, EquipPos::None);
        chipButtonList.emplace_back(&made);
    }
    GetObject().SetActive(!chipButtonList.empty());
}

void ChipGroup::RefreshButtonList(const std::set<int>& equipSet) {
    for (const auto& cell : chipButtonList) cell->SetEquip(equipSet.contains(cell->chipData.id));
}

// --- The panel ---

void ChipPanel::OnCreated() {
    BasePanel::OnCreated();
    for (const char* path : {"1/ChipButton", "2/ChipButton", "3/ChipButton", "4/ChipButton"}) Bind(slots_.emplace_back(), path);
    for (const char* path : {"Normal", "Rare", "Epic", "Legend"}) Bind(groups_.emplace_back(), std::string("scrollrect/View/Content/") + path);
    Bind(maskButton, "SoftMask/MaskButton");
    Bind(skillButton, "UltimateSkill");
    Bind(skillIcon_, "UltimateSkill/Bigrecruit/Element");
    Bind(skinRoot_, "SkinRoot");
    for (size_t rarity = 0; rarity < groups_.size(); ++rarity) groups_[rarity]->Init(static_cast<Rarity>(rarity));
    maskButton->onClick.SetListener(this, &ChipPanel::OnMaskClick);
    skillButton->onClick.SetListener(this, &ChipPanel::OnSkillClick);
    RefreshPanel(false);
}

void ChipPanel::OnFirstFrame() {
    RefreshSkill();
    skinRoot_->Show(CharacterManager::currSkin());
    CheckChipGuide();
}

void ChipPanel::HideSelf() {
    BasePanel::HideSelf();
    skinRoot_->Clear();
}

void ChipPanel::ShowSelf() {
    BasePanel::ShowSelf();
    skinRoot_->Show(CharacterManager::currSkin());
    RefreshPanel(false);
}

void ChipPanel::RefreshPanel(bool show) {
    const ChipArchive& archive = ArchiveUtil::Chip();
    std::set<int> equipSet;
    for (size_t i = 0; i < slots_.size(); ++i) {
        auto pos = static_cast<EquipPos>(i + 1);
        ChipButton& slot = *slots_[i];
        const ChipData* chip = archive.GetCurrentEquipped(pos);
        slot.Init(chip, false, ChipButtonEvent::removeEvent, pos);
        slot.SetEmpty(!chip);
        slot.SetLocked(!archive.CheckUnlock(pos));
        if (chip) equipSet.insert(chip->id);
    }
    for (const auto& group : groups_) group->RefreshButtonList(equipSet);
    SetSlotButtonEvent(ChipButtonEvent::removeEvent, nullptr);
    if (!show) return;
    if (auto* snap = GetObject().Get<SoundEvent>()) snap->Play();
    if (auto* clips = skinRoot_->GetObject().Get<engine::ClipPlayer>()) clips->Play();
    skinRoot_->ShowSkill(ArchiveUtil::Skill().currentSelect);
}

void ChipPanel::SetSlotButtonEvent(ChipButtonEvent event, const ChipData* newData) {
    bool isChoosing = event == ChipButtonEvent::chooseEvent && newData;
    if (isChoosing)
        for (const auto& slot : slots_) {
            if (!slot->Empty() || !ArchiveUtil::Chip().CheckUnlock(slot->equipPos)) continue;
            ArchiveUtil::Chip().EquipOrReplace(slot->equipPos, newData->id);
            return RefreshPanel(true);
        }
    maskButton->GetObject().SetActive(isChoosing);
    for (const auto& slot : slots_) slot->SetButtonEvent(event, newData);
}

void ChipPanel::RefreshSkill() {
    const auto& skills = ArchiveUtil::PlayerData().character.skill;
    skillButton->SetInteractable(skills.HasCanUseSkill());
    if (skills.currentSelect != CharacterSkill::None) skillIcon_->SetSprite(skills.CurrentSkillFullIcon().Get());
}

void ChipPanel::OnSkillClick(Lumora::UContent*, Lumora::FPointerEventData&) { UIManager::Instance()->OpenUI(GUIConst::SELECT_SKILL_PANEL); }

void ChipPanel::CheckChipGuide() {
    if (!GuideManager::GuideKeyRunning(GuideConst::CHIP)) return;
    Lumora::UButton* best = nullptr;
    for (const auto& group : groups_)
        if (!group->chipButtonList.empty()) best = group->chipButtonList.front()->button.Get();
    GuideManager::Instance()->DoGuide(GuideConst::CHIP, 1, best, 0.4f);
}

}  // namespace Vantorel
