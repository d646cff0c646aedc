// The popup of a chip (a piece of the character's equipment): what the chip does, and a button that equips or removes it.
#pragma once

#include "panels/BasePanel.h"
#include "panels/meta/ChipButton.h"

namespace Vantorel {

struct ChipEquipInfo : BaseInfo {
    ChipData chipData;
    ChipButtonEvent buttonEvent = ChipButtonEvent::nullEvent;
    EquipPos equipPos = EquipPos::None;
};

class ChipEquipPanel final : public BasePanel {
public:
    engine::Ref<ChipButton> chipButton;
    engine::Ref<Lumora::UButton> equipButton;  ///< equips the chip, or removes it if it is equipped
    engine::Ref<Lumora::UButton> upgradeButton, closeButton;
    engine::Ref<Lumora::UText> collectText, equipText;

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;

private:
    void OnEquipClick(Lumora::UContent*, Lumora::FPointerEventData&);
    /// Closes this popup and opens the shop at the chests. If a chest contains a chip that the player already owns, this chip becomes stronger.
    void OnUpgradeClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
