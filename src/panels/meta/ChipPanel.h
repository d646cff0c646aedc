// The panel of chips, the character's equipment: four slots around the character, and below them a list of all chips that the player owns, by rarity.
//
// A chip that the player equips goes into the first free slot. If no slot is free, the player chooses which chip to replace. A tap beside the slots
// cancels the choice.
#pragma once

#include <set>
#include <vector>

#include "panels/BasePanel.h"
#include "panels/meta/ChipButton.h"
#include "panels/meta/SkinView.h"

namespace Vantorel {

/// A section of the list of chips: all chips of one rarity that the player owns. Hidden if he has none.
class ChipGroup final : public engine::Component {
public:
    std::vector<engine::Ref<ChipButton>> chipButtonList;

    void Init(Rarity rarity);
    void RefreshButtonList(const std::set<int>& equipSet);

    FIELDS()
};

class ChipPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> maskButton, skillButton;

    /// Updates the slots, and marks the equipped chips in the list. Cancels a running choice of the chip to replace. `show`: also plays the sound and
    /// the animations for a chip that was just equipped.
    void RefreshPanel(bool show);
    /// With `chooseEvent`, puts the chip `newData` into a free slot or, if no slot is free, lets the player choose which chip it replaces.
    /// With `removeEvent`, ends that choice: a tap on a slot then offers to remove the slot's chip.
    void SetSlotButtonEvent(ChipButtonEvent event, const ChipData* newData);
    void QuitChoose() { RefreshPanel(false); }
    void RefreshSkill();

    ChipButton& Slot(EquipPos pos) const { return *slots_[static_cast<size_t>(pos) - 1]; }

    void OnCreated() override;
    void OnFirstFrame() override;
    void HideSelf() override;
    void ShowSelf() override;

private:
    void OnMaskClick(Lumora::UContent*, Lumora::FPointerEventData&) { QuitChoose(); }
    void OnSkillClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void CheckChipGuide();

    std::vector<engine::Ref<ChipButton>> slots_;  ///< the slots of equipped chips: Left1, Right1, Left2, Right2
    std::vector<engine::Ref<ChipGroup>> groups_;  ///< sections of the list of chips, one for each rarity; the rarest is last
    engine::Ref<Lumora::UImage> skillIcon_;
    engine::Ref<SkinView> skinRoot_;
};

}  // namespace Vantorel
