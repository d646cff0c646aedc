// The panel of achievements, the fifth tab of the home scene. It has two tabs of its own: achievements whose reward the player hasn't claimed yet,
// and claimed ones. Another button opens the collection of buffs (`BuffPanel`).
#pragma once

#include "panels/meta/TaskPanel.h"

namespace Vantorel {

class AchievementPanel final : public TaskPanel {
public:
    engine::Ref<Lumora::UButton> switchButton;  ///< opens `BuffPanel`, the collection of all buffs

    AchievementPanel() : TaskPanel(AchievementItemMode::Achievement) {}

    void OnCreated() override;
    void BeforeClose() override;

private:
    std::vector<TaskData*> DataList(int tab) const override;
    void OpenBuffs();
};

}  // namespace Vantorel
