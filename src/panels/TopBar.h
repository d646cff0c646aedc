// The player's coins, gems and stamina, at the top of a panel. It is part of the panel's template.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class TopBar final : public engine::Component {
public:
    engine::Ref<Lumora::UText> coinText, vitalityText, diamondText;
    engine::Ref<Lumora::UText> timeText;  ///< countdown to the next point of stamina; hidden while stamina is full
    engine::Ref<Lumora::UButton> setupButton;  ///< opens the settings; null in bars without this button
    /// The counters of coins, stamina and gems. The tooltip of each explains what it counts.
    engine::Ref<Lumora::UButton> sourceCoin, sourceVitality, sourceDiamond;
    engine::Ref<Lumora::UButton> coinButton, vitalityButton, diamondButton;  ///< the "+" beside each counter: opens the shop or `VitalityPanel`
    engine::Ref<Lumora::UImage> coinIcon, vitalityIcon, diamondIcon;  ///< icons of the counters; the icons of items that the player gets fly to them

    /// Shows or hides the "+" buttons and the settings button, depending on whether the player can open their panels now.
    void ShowPlusButtons();
    /// Animates the counter of an item, to show that the player has got more of it.
    void PlayGetItemAnim(ItemType type);
    /// Returns the icon of an item's counter. Null if the bar doesn't show this item.
    Lumora::UImage* IconOf(ItemType type) const;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    FIELDS(coinText, vitalityText, diamondText, timeText, setupButton, sourceCoin, sourceVitality, sourceDiamond, coinButton, vitalityButton,
           diamondButton, coinIcon, vitalityIcon, diamondIcon)

private:
    void OpenPanel(Lumora::UContent* content, Lumora::FPointerEventData& data, const char* panel);
    void OnVitalityClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    /// Opens the shop and scrolls to the offers of coins or, for gems, to the note that tells how to win them. Does nothing outside the home scene,
    /// or while the shop is locked.
    void GotoShop(Lumora::UContent* content, Lumora::FPointerEventData& data, ItemType type);
    void Refresh();
    void RefreshCoin();
    void RefreshDiamond();
    void RefreshVitality();
    void RefreshTimer();
};

}  // namespace Vantorel
