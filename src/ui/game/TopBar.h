// The player's coins, gems and stamina, at the top of a panel. It is part of the panel's template.
#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"

namespace Vantorel {

class TopBar final : public engine::Component {
public:
    engine::Ref<Lumora::UText> coinText, vitalityText, diamondText;
    engine::Ref<Lumora::UText> timeText;  ///< time until the next point of stamina; hidden while stamina is full
    engine::Ref<Lumora::UButton> setupButton;  ///< opens the settings; null in bars without it
    engine::Ref<Lumora::UButton> sourceCoin, sourceVitality, sourceDiamond;  ///< the counters; the parent of each has the clip of `PlayGetItemAnim`
    engine::Ref<Lumora::UButton> coinButton, vitalityButton, diamondButton;  ///< the "+" beside each counter
    engine::Ref<Lumora::UImage> coinIcon, vitalityIcon, diamondIcon;  ///< targets of flying icons

    /// Shows each "+" only if its panel can be opened from here.
    void ShowPlusButtons();
    /// Lets the counter of an item bump, after it has grown.
    void PlayGetItemAnim(ItemType type);
    /// Null if the bar doesn't show this item.
    Lumora::UImage* IconOf(ItemType type) const;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override;

    FIELDS(coinText, vitalityText, diamondText, timeText, setupButton, sourceCoin, sourceVitality, sourceDiamond, coinButton, vitalityButton,
           diamondButton, coinIcon, vitalityIcon, diamondIcon)

private:
    void OpenPanel(Lumora::UContent* content, Lumora::FPointerEventData& data, const char* panel);
    /// Opens the shop at the offers of this item. Does nothing outside the home, or while the shop is locked.
    void GotoShop(Lumora::UContent* content, Lumora::FPointerEventData& data, ItemType type);
    void Refresh();
    void RefreshCoin();
    void RefreshDiamond();
    void RefreshVitality();
    void RefreshTimer();
};

}  // namespace Vantorel
