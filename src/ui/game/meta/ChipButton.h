// The button of a chip. Chips are the character's equipment. The button stands in a slot, in the list of the player's chips, or in a popup.
#pragma once

#include <string>
#include <vector>

#include "archive/ChipArchive.h"
#include "core/data/DisplayTexts.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

/// What a tap on a chip's button does: nothing, offer to equip the chip, offer to remove it, or replace it by the chip that the player is equipping.
enum class ChipButtonEvent { nullEvent, equipEvent, removeEvent, chooseEvent };

class ChipButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> lvText;
    engine::Ref<engine::Object> effect;  ///< visual effect of a legendary chip in a slot; may be null
    ChipData chipData;                   ///< the shown chip; with `chooseEvent` the chip that a tap puts into this slot
    ChipButtonEvent buttonEvent = ChipButtonEvent::nullEvent;
    EquipPos equipPos = EquipPos::None;  ///< the slot in which this button stands; None: it isn't in a slot

    /// Shows `chip` on the button; null keeps the present looks. `openRed`: the button has a red dot while the chip is new. `event`: what a tap does.
    void Init(const ChipData* chip, bool openRed, ChipButtonEvent event, EquipPos pos);
    bool Empty() const { return empty_; }
    void SetEmpty(bool isEmpty);
    void SetButtonEvent(ChipButtonEvent event, const ChipData* newData = nullptr);
    void SetLocked(bool isLocked);
    /// For buttons in the list of the player's chips: marks the chip as equipped. A tap on a marked button only shows a toast that says so.
    void SetEquip(bool isEquipped);

    /// Joins descriptions to one text, each on a line of its own.
    static std::string TextOf(const std::vector<FinalDesc>& lines);

    FIELDS()

private:
    void OnEquipOrRemove(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnChoose(Lumora::UContent*, Lumora::FPointerEventData&);
    /// Called when the player taps an empty or locked slot: shows a toast that tells how to fill it.
    void TellHowToFill(Lumora::UContent*, Lumora::FPointerEventData&);

    bool empty_ = false, locked_ = false;
};

}  // namespace Vantorel
