#include "panels/meta/BoxAward.h"

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Copies.h"
#include "panels/GUIConst.h"
#include "panels/RewardDetailTooltip.h"

namespace Vantorel {

REGISTER_COMPONENT(BoxAward)
REGISTER_COMPONENT(BoxBar)

namespace {

struct Owner {
    const char *flag, *panel;
};
const Owner& OwnerOf(BoxAwardMode mode) {
    static constexpr Owner OWNERS[] = {{"ActivitySigninBox", GUIConst::SIGNIN_PANEL}, {"RookieTaskBox", GUIConst::ROOKIE_TASK_PANEL}};
    return OWNERS[static_cast<int>(mode)];
}

}  // namespace

std::string BoxAward::Flag() const { return OwnerOf(mode).flag + std::to_string(index); }

void BoxAward::OnCreated() {
    component = GetObject().Get<Lumora::UComponent>();
    button = GetObject().FindChild("Button")->Get<Lumora::UButton>();
    num = GetObject().FindChild("num")->Get<Lumora::UText>();
}

void BoxAward::SetItems(const ItemBuffGroup& reward, int number, int threshold, BoxAwardMode owner) {
    items = reward;
    index = number;
    day = threshold;
    mode = owner;
    num->SetText(std::to_string(day));
    button->onClick.AddListener(this, &BoxAward::OnRewardClick);
    button->Tooltip().onRenderTooltip.SetListener(
        engine::Callback<Lumora::UButton*, Lumora::UComponent*>([reward](Lumora::UButton*, Lumora::UComponent* popup) {
            if (auto* list = popup->GetObject().Get<RewardDetailTooltip>()) list->Init(reward);
        }));
}

void BoxAward::SetStatus(int points) {
    isOpen = points >= day;
    canReward = !ArchiveUtil::HasBActivityData(Flag());
    bool waits = isOpen && canReward;
    component->TryChangePage("icon", isOpen && !canReward ? 0 : 1, true);
    component->TryChangePage("guang", waits ? 1 : 0, true);
    button->Tooltip().SetEnabled(!waits);
}

void BoxAward::OnRewardClick(Lumora::UContent*, Lumora::FPointerEventData&) {
    if (!isOpen || !canReward) return;
    canReward = false;  // a second finger can't open it again
    ShowReward(items);
    items.Get("Get");
    ArchiveUtil::SetBActivityData(Flag(), true);
    if (mode == BoxAwardMode::ActivitySignin) ArchiveUtil::onSigninChanged();
    PanelPort::Get().Tell(OwnerOf(mode).panel, PanelRequest::Refresh);
}

// --- The bar ---

void BoxBar::SetBoxes(const cfg::Item::BoxRewardsTb& rows, BoxAwardMode mode) {
    for (const engine::Ref<BoxAward>& old : boxes_)
        if (old) old->component->DestroySafely();
    boxes_.clear();
    float width = progress->RectSize().x;
    auto count = static_cast<float>(rows.DataList().size());
    for (const cfg::Item::BoxRewards& row : rows.DataList()) {
        auto number = static_cast<int>(boxes_.size()) + 1;
        Lumora::UComponent& original = *(below && number % 2 == 0 ? below : box)->GetObject().Get<Lumora::UComponent>();
        Lumora::UComponent& copy = CopyOf(original);
        copy.SetAnchoredPosition(original.AnchoredPosition().XY() + engine::Vector2(width * static_cast<float>(number) / count, 0));
        boxes_.emplace_back(copy.GetObject().Get<BoxAward>())->SetItems(row.Rewards, number, row.Cost, mode);
    }
    for (const auto& original : {box, below})
        if (original) original->GetObject().Get<Lumora::UComponent>()->SetVisibility(Lumora::EVisibility::Collapsed);
}

void BoxBar::SetPoints(int points) {
    std::vector<int> thresholds;
    for (const engine::Ref<BoxAward>& one : boxes_) {
        one->SetStatus(points);
        thresholds.push_back(one->day);
    }
    progress->ProgressToValue(ShareOf(points, thresholds), Lumora::FTweenData());
}

float BoxBar::ShareOf(int points, const std::vector<int>& thresholds) {
    int last = 0, passed = 0;
    for (int next : thresholds) {
        if (points < next) {
            float onTheWay = static_cast<float>(points - last) / static_cast<float>(next - last);
            return (static_cast<float>(passed) + onTheWay) / static_cast<float>(thresholds.size());
        }
        last = next;
        ++passed;
    }
    return 1;
}

}  // namespace Vantorel
