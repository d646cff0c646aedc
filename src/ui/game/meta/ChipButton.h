// A chip, wherever one is shown: in a slot, among those that the player owns, in a popup.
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

/// What a tap does: nothing, offer to equip it, offer to remove it, or put another one in its place.
enum class ChipButtonEvent { nullEvent, equipEvent, removeEvent, chooseEvent };

class ChipButton final : public engine::Component {
public:
    engine::Ref<Lumora::UButton> button;
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> lvText;
    engine::Ref<engine::Object> effect;  ///< of a legendary chip in a slot; may be missing
    ChipData chipData;                   ///< while the player chooses a slot: the one to put there
    ChipButtonEvent buttonEvent = ChipButtonEvent::nullEvent;
    EquipPos equipPos = EquipPos::None;  ///< None outside the slots

    /// Without a chip its looks stay.
    void Init(const ChipData* chip, bool openRed, ChipButtonEvent event, EquipPos pos);
    bool Empty() const { return empty_; }
    void SetEmpty(bool isEmpty);
    void SetButtonEvent(ChipButtonEvent event, const ChipData* newData = nullptr);
    void SetLocked(bool isLocked);
    /// One that is worn is taken off in its slot alone.
    void SetEquip(bool isEquipped);

    /// One line below the other.
    static std::string TextOf(const std::vector<FinalDesc>& lines);

    FIELDS()

private:
    void OnEquipOrRemove(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnChoose(Lumora::UContent*, Lumora::FPointerEventData&);
    /// A slot without a chip.
    void TellHowToFill(Lumora::UContent*, Lumora::FPointerEventData&);

    bool empty_ = false, locked_ = false;
};

}  // namespace Vantorel
