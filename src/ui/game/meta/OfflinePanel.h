// What Tovik has earned while the player was away: coins by the hour, and a find that grows with the hours. Claimed after a pause.
#pragma once

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"
#include "ui/game/ItemLayout.h"

namespace Vantorel {

class OfflinePanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton, quickGainBtn, getBtn;
    engine::Ref<Lumora::UText> offlineTime, item1_num, limitTipLabel, getBtnLabel;
    engine::Ref<ItemLayout> layout;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    /// The player's record of it, begun when there is none.
    static void BeginAfk();
    /// The pay for so long a time, and beside it what Tovik has found meanwhile: the sum is what one gets.
    static void ShowPay(ItemLayout& layout, int seconds, ItemBuffGroup award);

private:
    void UpdateOfflineTime();
    void UpdateRewards();
    void ShowPause(int seconds);
    void OpenQuickGain(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);

    int lastRefreshTime_ = 0;
};

}  // namespace Vantorel
