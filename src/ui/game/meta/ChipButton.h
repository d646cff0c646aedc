// The button of a chip: in a slot, in the list of the player's chips, or in a popup.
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

/// What a tap on the chip does: nothing, offer to equip it, offer to remove it, or replace it by the chip that the player is equipping.
enum class ChipButtonEvent { nullEvent, equipEvent, removeEvent, chooseEvent };

class ChipButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> lvText;
    engine::Ref<engine::Object> effect;  ///< shown for a legendary chip in a slot; may be null
    ChipData chipData;                   ///< the shown chip; with `chooseEvent` the one to put into this slot
    ChipButtonEvent buttonEvent = ChipButtonEvent::nullEvent;
    EquipPos equipPos = EquipPos::None;  ///< None outside the slots

    /// `chip`: null keeps the looks as they are. `openRed`: the button has a badge while the chip is new.
    void Init(const ChipData* chip, bool openRed, ChipButtonEvent event, EquipPos pos);
    bool Empty() const { return empty_; }
    void SetEmpty(bool isEmpty);
    void SetButtonEvent(ChipButtonEvent event, const ChipData* newData = nullptr);
    void SetLocked(bool isLocked);
    /// Marks a chip of the list as equipped. Then a tap on it only tells so: it is removed by a tap on its slot.
    void SetEquip(bool isEquipped);

    /// The descriptions, each on a line of its own.
    static std::string TextOf(const std::vector<FinalDesc>& lines);

    FIELDS()

private:
    void OnEquipOrRemove(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnChoose(Lumora::UContent*, Lumora::FPointerEventData&);
    /// For taps on an empty or locked slot.
    void TellHowToFill(Lumora::UContent*, Lumora::FPointerEventData&);

    bool empty_ = false, locked_ = false;
};

}  // namespace Vantorel
