// The character's chips, which are its equipment: four slots around the character, and below them all chips that the player owns, by rarity.
//
// A chip that the player equips goes into the first free slot. If all slots are full, the player chooses which chip to replace; a tap beside the
// slots cancels this.
#pragma once

#include <set>
#include <vector>

#include "ui/game/BasePanel.h"
#include "ui/game/meta/ChipButton.h"
#include "ui/game/meta/SkinView.h"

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

    /// Updates the slots and the list of chips. `show`: also plays the sound and the animation for a chip that was just equipped.
    void RefreshPanel(bool show);
    /// With `chooseEvent`, equips the chip `newData` in a free slot or, if all slots are full, lets the player choose which chip it replaces.
    /// With `removeEvent`, ends that choice: a tap on a slot then offers to remove its chip.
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

    std::vector<engine::Ref<ChipButton>> slots_;  ///< the slots for chips, in this order: Left1, Right1, Left2, Right2
    std::vector<engine::Ref<ChipGroup>> groups_;  ///< the list's sections, one for each rarity, the rarest last
    engine::Ref<Lumora::UImage> skillIcon_;
    engine::Ref<SkinView> skinRoot_;
};

}  // namespace Vantorel
