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
    /// `Refresh`: the player has got the earnings.
    void OnRequest(PanelRequest request) override;

    /// Whether the player can get the earnings. With `stamina` he must also have enough of it; if not, the offer of stamina opens.
    bool CheckCanReward(bool stamina);

private:
    void UpdateRewards();
    void OnVideoBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);
};

}  // namespace Vantorel
