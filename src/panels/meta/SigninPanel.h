// The two sign-in calendars (`SigninMode`). Each has seven rewards, of which the player can claim one a day; if he stays away for some days, he loses
// none. The calendar for new players ends after its seventh reward. The other one starts again, and has chests that he can open after enough claims.
#pragma once

#include <vector>

#include "panels/BasePanel.h"
#include "panels/ItemLayout.h"
#include "panels/meta/BoxAward.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

/// A day in a sign-in calendar: shows the day's number and its reward.
class DailyAward final : public engine::Component {
public:
    engine::Ref<Lumora::UText> title;
    engine::Ref<ItemLayout> itemLayout;

    void SetTitle(const std::string& text) {
        if (title) title->SetText(text);
    }
    void SetItems(const ItemBuffGroup& items) { itemLayout->SetItems(items); }

    FIELDS(title, itemLayout)
};

class SigninPanel final : public BasePanel {
public:
    std::vector<engine::Ref<Lumora::UComponent>> rewardCells;
    engine::Ref<Lumora::UButton> closeButton;
    engine::Ref<Lumora::UText> title;
    engine::Ref<BoxBar> boxes;

    void OnCreated() override;
    /// Expects a `SigninInfo`, which selects one of the two calendars.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// Handles `PanelRequest::Refresh`, which is sent when a chest was opened or a new day has begun: updates the calendar.
    void OnRequest(PanelRequest request) override;
    void BeforeClose() override;

private:
    using Click = void(Lumora::UContent*, Lumora::FPointerEventData&);

    void InitCycleSignin();
    void RefreshCycleSignin();
    Click OnCheckinCycleSignin;

    void InitActivitySignin();
    void RefreshActivitySignin();
    Click OnCheckActivitySignin;

    void ShowRewards(const cfg::Item::DaliyRewardsTb& days, int look);
    /// Shows which days of the calendar are claimed. `current`: if `canClaim`, the day that the player can claim now; otherwise the day that he has
    /// claimed last. `claim`: called when he claims the reward. `look`: the colours of all days except `current`, a `SigninLook`.
    void ShowDay(int current, int look, bool canClaim, void (SigninPanel::*claim)(Lumora::UContent*, Lumora::FPointerEventData&));
    static void Pay(const ItemBuffGroup& reward);

    int curDay_ = 0;  ///< the day whose reward the player can claim now or has claimed last, 1 to 7
};

}  // namespace Vantorel
