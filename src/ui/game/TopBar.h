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
    engine::Ref<Lumora::UText> timeText;  ///< until the next point of stamina; hidden while there is nothing to wait for
    engine::Ref<Lumora::UButton> setupButton;  ///< only some bars have it
    engine::Ref<Lumora::UButton> sourceCoin, sourceVitality, sourceDiamond;  ///< what is counted; the parent of each bumps when it grows
    engine::Ref<Lumora::UButton> coinButton, vitalityButton, diamondButton;  ///< the "+" beside it
    engine::Ref<Lumora::UImage> coinIcon, vitalityIcon, diamondIcon;         ///< icons that fly land here

    /// Each "+" as far as it leads somewhere.
    void ShowPlusButtons();
    /// What has just come in bumps.
    void PlayGetItemAnim(ItemType type);
    /// Null for what the bar doesn't show.
    Lumora::UImage* IconOf(ItemType type) const;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override;

    FIELDS(coinText, vitalityText, diamondText, timeText, setupButton, sourceCoin, sourceVitality, sourceDiamond, coinButton, vitalityButton,
           diamondButton, coinIcon, vitalityIcon, diamondIcon)

private:
    void OpenPanel(Lumora::UContent* content, Lumora::FPointerEventData& data, const char* panel);
    /// To the shop's offers of this kind, from the home alone.
    void GotoShop(Lumora::UContent* content, Lumora::FPointerEventData& data, ItemType type);
    void Refresh();
    void RefreshCoin();
    void RefreshDiamond();
    void RefreshVitality();
    void RefreshTimer();
};

}  // namespace Vantorel
