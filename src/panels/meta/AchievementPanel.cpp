#include "panels/meta/AchievementPanel.h"

#include "archive/ArchiveUtil.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(AchievementPanel)

void AchievementPanel::OnCreated() {
    TaskPanel::OnCreated();
    Bind(switchButton, "Button");
    OnClick(*switchButton, this, &AchievementPanel::OpenBuffs);
}

std::vector<TaskData*> AchievementPanel::DataList(int tab) const {
    std::vector<TaskData*> tasks = ArchiveUtil::Task().AllTasksOfType(TaskType::Achievement, 0);
    std::erase_if(tasks, [tab](const TaskData* task) {
        bool isOnTheWay = task->curState == TaskState::Open || task->curState == TaskState::Success;
        return tab == 0 ? !isOnTheWay : task->curState != TaskState::Complete;
    });
    return Sorted(tasks, &TaskData::FinalPriority);
}

void AchievementPanel::OpenBuffs() { UIManager::Instance()->OpenUI(GUIConst::BUFF_PANEL); }

/// Closes the collection of buffs first, because it lies above this panel and panels must be closed from the top.
void AchievementPanel::BeforeClose() { PanelPort::Get().CloseUI(GUIConst::BUFF_PANEL); }

}  // namespace Vantorel
