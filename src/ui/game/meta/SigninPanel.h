// Two calendars of seven days. The seven gifts are for new players, each once; they wait for who stays away. The other one begins anew after
// its seventh day, and its claims, all together, open chests.
#pragma once

#include <vector>

#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"
#include "ui/game/ItemLayout.h"
#include "ui/game/meta/BoxAward.h"

namespace Vantorel {

/// A day of a calendar: its number, and what it brings.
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
    /// A `SigninInfo`.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    /// `Refresh`: a chest was opened, or a new day has begun.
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
    /// What lies before this day was claimed, what lies behind it is still to come.
    void ShowDay(int current, int look, bool canClaim, void (SigninPanel::*claim)(Lumora::UContent*, Lumora::FPointerEventData&));
    static void Pay(const ItemBuffGroup& reward);

    int curDay_ = 0;  ///< the day that is current, from 1
};

}  // namespace Vantorel
