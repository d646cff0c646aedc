// The panel of offline earnings, which grow with the time since the last claim, up to a maximum: coins for each hour, and random items that the
// character has found. The player has to wait some minutes between two claims.
#pragma once

#include "panels/BasePanel.h"
#include "panels/ItemLayout.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class OfflinePanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> closeButton, quickGainBtn, getBtn;
    engine::Ref<Lumora::UText> offlineTime, item1_num, limitTipLabel, getBtnLabel;
    engine::Ref<ItemLayout> layout;

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    /// Starts to count the time for which the player gets offline earnings, and saves. The count starts at five hours, so that he can claim something
    /// immediately. A no-op if this time is already counted.
    static void BeginAfk();

private:
    void UpdateOfflineTime();
    void UpdateRewards();
    void ShowPause(int seconds);
    void OpenQuickGain(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);

    int lastRefreshTime_ = 0;  ///< when the shown earnings were last updated, in UTC seconds; 0: update now
};

}  // namespace Vantorel
