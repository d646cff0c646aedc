#include "panels/meta/DailyTaskPanel.h"

#include "engine/scene/ClassRegistry.h"

namespace Vantorel {

REGISTER_COMPONENT(DailyTaskPanel)

void DailyTaskPanel::OnCreated() {
    TaskPanel::OnCreated();
    Bind(closeBtn, "CommonCloseBtn");
    closeBtn->onClick.AddListener(this, &BasePanel::OnCloseClick);
}

std::vector<TaskData*> DailyTaskPanel::DataList(int tab) const { return ByState(tab == 0 ? TaskType::Daily : TaskType::Weekly); }

}  // namespace Vantorel
