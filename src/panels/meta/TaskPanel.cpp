#include "panels/meta/TaskPanel.h"

#include <utility>

#include "archive/ArchiveUtil.h"
#include "panels/Copies.h"

namespace Vantorel {

using Lumora::EVisibility;

void TaskPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(scrollRect, "scrollrect");
}

void TaskPanel::OnFirstFrame() {
    Bind(itemPrefab, "scrollrect/View/Content/item");
    root->onTryChangePage.AddListener(this, &TaskPanel::OnPageChanged);
    Refresh();
}

void TaskPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh && itemPrefab) Refresh();  // null before `OnFirstFrame`, which refreshes anyway
}

void TaskPanel::OnPageChanged(const std::string& controller, int) {
    if (controller != "tab") return;
    scrollRect->GoToPos({}, true);
    Refresh();
}

void TaskPanel::Refresh() {
    ArchiveUtil::Task().UpdateTasks();
    std::vector<TaskData*> dataList = DataList(root->CurrentPage("tab"));
    while (achievementItems.size() < dataList.size()) achievementItems.emplace_back(CopyOf(*itemPrefab->self).GetObject().Get<AchievementItem>());
    for (size_t i = 0; i < achievementItems.size(); ++i) {
        bool isUsed = i < dataList.size();
        if (isUsed) achievementItems[i]->Init(*dataList[i], mode_);
        achievementItems[i]->self->SetVisibility(isUsed ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
    }
}

std::vector<TaskData*> TaskPanel::ByState(TaskType type, int group) {
    std::vector<TaskData*> tasks = ArchiveUtil::Task().AllTasksOfType(type, group);
    std::erase_if(tasks,
                  [](TaskData* task) { return !task->CheckSuccess() && task->curState != TaskState::Open && task->curState != TaskState::Complete; });
    return Sorted(tasks, [](const TaskData& task) {
        bool isDone = task.curState == TaskState::Complete;
        return std::pair(EnumHelper::GetPriority(task.curState), isDone ? static_cast<float>(task.FinalPriority()) : task.Entry()->GetPercent());
    });
}

}  // namespace Vantorel
