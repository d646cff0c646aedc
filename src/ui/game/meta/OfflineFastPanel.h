// Pays the offline earnings of a few hours at once, for stamina or for watching an advert. The earnings that wait in `OfflinePanel` stay untouched.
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
    /// `PanelRequest::Refresh` tells the panel that the player has received the earnings.
    void OnRequest(PanelRequest request) override;

    /// Whether the player can get the earnings now. `stamina`: he pays with stamina; if he has too little, the panel that sells stamina opens.
    bool CheckCanReward(bool stamina);

private:
    void UpdateRewards();
    void OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
