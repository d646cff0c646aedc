// The chips: four slots around Tovik, and below them all that the player owns, by rarity.
//
// A chip goes into the first free slot. When all are full the player chooses one; a tap beside them leaves everything as it was.
#pragma once

#include <set>
#include <vector>

#include "ui/game/BasePanel.h"
#include "ui/game/meta/ChipButton.h"
#include "ui/game/meta/SkinView.h"

namespace Vantorel {

/// The player's chips of one rarity; hidden when there is none.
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

    /// Shows what is worn. With `show` the character is glad of it.
    void RefreshPanel(bool show);
    /// To choose a slot for a chip, or back.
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

    std::vector<engine::Ref<ChipButton>> slots_;  ///< Left1, Right1, Left2, Right2
    std::vector<engine::Ref<ChipGroup>> groups_;  ///< the rarest last
    engine::Ref<Lumora::UImage> skillIcon_;
    engine::Ref<SkinView> skinRoot_;
};

}  // namespace Vantorel
