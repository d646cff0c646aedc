// Sells the offline earnings of a few hours, which the player then gets immediately: for stamina, or for watching an advert. This doesn't change the
// earnings that wait in `OfflinePanel`.
#pragma once

#include "panels/BasePanel.h"
#include "panels/ItemLayout.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class OfflineFastPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton, videoBtn, getBtn;
    engine::Ref<Lumora::UText> costLabel, desLabel;
    engine::Ref<ItemLayout> layout;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    /// Handles `PanelRequest::Refresh`, which is sent when the player has got the earnings: plays a sound, and shows the next earnings.
    void OnRequest(PanelRequest request) override;

    /// Whether the player can get the earnings now. `stamina`: he wants to pay with stamina; if he has too little, opens the panel that sells
    /// stamina.
    bool CheckCanReward(bool stamina);

private:
    void UpdateRewards();
    void OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
