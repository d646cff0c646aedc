// A few hours' pay at once, for stamina or for an advert. What has gathered while the player was away stays as it is.
#pragma once

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"
#include "ui/game/ItemLayout.h"

namespace Vantorel {

class OfflineFastPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton, videoBtn, getBtn;
    engine::Ref<Lumora::UText> costLabel, desLabel;
    engine::Ref<ItemLayout> layout;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    /// `Refresh`: it was paid.
    void OnRequest(PanelRequest request) override;

    /// Who can't pay is offered stamina.
    bool CheckCanReward(bool stamina);

private:
    void UpdateRewards();
    void OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
