#include "panels/meta/AchievementItem.h"

#include <fmt/core.h>

#include <functional>

#include "archive/ArchiveUtil.h"
#include "archive/PanelInfos.h"
#include "core/Language.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/RedDotConst.h"
#include "panels/UIManager.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(AchievementItem)

using Lumora::EVisibility;

namespace {

struct List {
    const char *panel, *badge;
    bool liesOverTabs;
};
const List& ListOf(AchievementItemMode mode) {
    static constexpr List LISTS[] = {{GUIConst::ACHIEVEMENT_PANEL, RedDotConst::AchievementKey, false},
                                     {GUIConst::ROOKIE_TASK_PANEL, RedDotConst::RookieTaskEntryKey, true},
                                     {GUIConst::DAILY_TASK_PANEL, RedDotConst::DailyTaskEntryKey, true}};
    return LISTS[static_cast<int>(mode)];
}

}  // namespace

void AchievementItem::Init(TaskData& data, AchievementItemMode list) {
    taskId = data.id;
    mode = list;
    const cfg::Task::TaskEntry& entry = *data.Entry();
    title->SetTextIdWithParams(entry.DescriptionKey, std::function([task = data] { return task.Description(); }));
    SetWords(*progressTxt, [task = data] { return task.GetNumberString(); });
    progress->SetNormalizedValue(entry.GetPercent());
    self->TryChangePage("mode", static_cast<int>(mode), true);
    InitReward(entry.Award);
    InitButton(data);
}

void AchievementItem::InitReward(ItemBuffGroup award) {
    int points = mode == AchievementItemMode::RookieTask ? award.Items.Get(ItemType::SevenDayPoint) : 0;
    if (points) award.Items.Remove(ItemType::SevenDayPoint);
    pointNum->SetText(std::to_string(points));
    pointNum->SetVisibility(points ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
    reward->Init(award);
}

void AchievementItem::InitButton(TaskData& data) {
    bool canClaim = data.CheckSuccess(), isDone = data.curState == TaskState::Complete, hasLink = data.CheckLink();
    self->TryChangePage("grey", isDone ? 1 : 0, true);
    button->TryChangePage("color", canClaim ? 0 : 1, true);
    auto words = [task = data, isDone] { return isDone ? Language::GetTextByKey(Language::AlreadyBought) : task.Description(); };
    SetUsable(*button, canClaim || (hasLink && !isDone), [words] { UIManager::Instance()->OpenFlyHint(words, 2); });
    button->SetRedKey(fmt::format(fmt::runtime(ListOf(mode).badge), taskId));
    buttonTxt->SetTextId(isDone ? "100026" : canClaim ? "120053" : hasLink ? "120057" : "120056");
    OnClick(*button, this, canClaim ? &AchievementItem::Claim : &AchievementItem::GoToLink);
}

void AchievementItem::Claim() {
    TaskArchive& tasks = ArchiveUtil::Task();
    TaskData* task = tasks.allTasks.Find(taskId);
    if (task && task->CheckSuccess() && tasks.CompleteTask(taskId)) ShowReward(task->Entry()->Award);
    PanelPort::Get().Tell(ListOf(mode).panel, PanelRequest::Refresh);
}

void AchievementItem::GoToLink() {
    TaskData task{taskId};  // a copy: this row may be destroyed with its list
    const List& list = ListOf(mode);
    if (list.liesOverTabs) {  // it would cover what the link opens
        UIManager::Instance()->ClearHigherPanel(list.panel);
        UIManager::Instance()->CloseUI(list.panel);
    }
    task.LinkToPanel();
}

}  // namespace Vantorel
