// The panel of the daily tasks and, in its second tab, of the weekly tasks.
#pragma once

#include "panels/meta/TaskPanel.h"

namespace Vantorel {

class DailyTaskPanel final : public TaskPanel {
public:
    engine::Ref<Lumora::UButton> closeBtn;

    DailyTaskPanel() : TaskPanel(AchievementItemMode::DailyTask) {}

    void OnCreated() override;

private:
    std::vector<TaskData*> DataList(int tab) const override;
};

}  // namespace Vantorel
