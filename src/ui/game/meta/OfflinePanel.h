// The offline earnings, which grow with the time since the last claim: coins for each hour, and items that the character has found. After a claim,
// the next one is possible only after a pause.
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

    /// Starts to count the time of the earnings, unless it is counted already.
    static void BeginAfk();
    /// Shows `award`, the earnings of so many seconds. The coins that are paid for the time stand in a cell of their own, apart from coins that were
    /// found.
    static void ShowPay(ItemLayout& layout, int seconds, ItemBuffGroup award);

private:
    void UpdateOfflineTime();
    void UpdateRewards();
    void ShowPause(int seconds);
    void OpenQuickGain(Lumora::UContent*, Lumora::FPointerEventData&);
    void OnGetBtnClick(Lumora::UContent*, Lumora::FPointerEventData&);

    int lastRefreshTime_ = 0;  ///< when the list was made, in UTC seconds
};

}  // namespace Vantorel
