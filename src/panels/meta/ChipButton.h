// The button of a chip, a piece of the character's equipment. It is used for the slots of equipped chips, in the list of the player's chips, and in
// popups.
#pragma once

#include <string>
#include <vector>

#include "archive/ChipArchive.h"
#include "core/data/DisplayTexts.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

/// What a tap on a chip's button does. `nullEvent`: nothing. `equipEvent`, `removeEvent`: opens a popup in which the player can equip or remove the
/// chip. `chooseEvent`, for slots of equipped chips: replaces the slot's chip by the one that the player wants to equip.
enum class ChipButtonEvent { nullEvent, equipEvent, removeEvent, chooseEvent };

class ChipButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> lvText;
    engine::Ref<engine::Object> effect;  ///< visual effect of a legendary chip in a slot; may be null
    /// The chip that the button shows. While the player chooses a slot for a new chip, this is the new chip, which a tap would put into the slot.
    ChipData chipData;
    ChipButtonEvent buttonEvent = ChipButtonEvent::nullEvent;
    EquipPos equipPos = EquipPos::None;  ///< the slot that this button represents; None if the button isn't a slot

    /// Shows `chip` on the button. For an empty slot (null), call `SetEmpty` and `SetButtonEvent` afterwards. `openRed`: shows a red dot until the
    /// player has viewed the chip. `event`: what a tap does.
    void Init(const ChipData* chip, bool openRed, ChipButtonEvent event, EquipPos pos);
    bool Empty() const { return empty_; }
    void SetEmpty(bool isEmpty);
    void SetButtonEvent(ChipButtonEvent event, const ChipData* newData = nullptr);
    void SetLocked(bool isLocked);
    /// Marks the chip as equipped, or removes the mark. A marked chip is grey and has no red dot; a tap only shows a toast that says why.
    void SetEquip(bool isEquipped);

    /// Joins the descriptions to one text, with a line for each.
    static std::string TextOf(const std::vector<FinalDesc>& lines);

    FIELDS()

private:
    void OnEquipOrRemove(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnChoose(Lumora::UContent*, Lumora::FPointerEventData&);
    /// Called when the player taps an empty or locked slot. Shows a toast that tells how to fill or unlock it.
    void TellHowToFill(Lumora::UContent*, Lumora::FPointerEventData&);

    bool empty_ = false, locked_ = false;
};

}  // namespace Vantorel
