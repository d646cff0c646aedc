// Two calendars of seven days, which pay one reward a day. The seven gifts for new players are paid once each; a player who stays away misses none.
// The other calendar starts again after its seventh day, and the total of its claims opens chests.
#pragma once

#include <vector>

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"
#include "ui/game/ItemLayout.h"
#include "ui/game/meta/BoxAward.h"

namespace Vantorel {

/// The cell of a day in a sign-in calendar: shows the day's number and its reward.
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
    /// `PanelRequest::Refresh` tells the panel that a chest was opened or that a new day has begun.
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
    /// Marks the calendar's days before `current` as claimed and those after it as still to come. `look`: page of their controller "color". `claim`:
    /// called when the player claims the reward of the current day.
    void ShowDay(int current, int look, bool canClaim, void (SigninPanel::*claim)(Lumora::UContent*, Lumora::FPointerEventData&));
    static void Pay(const ItemBuffGroup& reward);

    int curDay_ = 0;  ///< the calendar's current day, 1 to 7
};

}  // namespace Vantorel
