// The popup in which the player gets more stamina, which he needs to start levels. He pays with gems or watches an advert. Only the publisher limits
// how many adverts he can watch a day.
#pragma once

#include "archive/ItemGroup.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class VitalityPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton, buyButton, adButton;
    engine::Ref<Lumora::UImage> costIcon;
    engine::Ref<Lumora::UText> costNum, buyNum, adNum;
    ItemGroup cost;

    void OnCreated() override;
    void OnFirstFrame() override;

    void OnBuyButtonClick();
    void OnAdButtonClick();
};

}  // namespace Vantorel
