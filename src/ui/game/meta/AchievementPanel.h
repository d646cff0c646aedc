// The fifth tab of the home: achievements, those on the way and those that were claimed. It also leads to the collection of buffs.
#pragma once

#include "ui/game/meta/TaskPanel.h"

namespace Vantorel {

class AchievementPanel final : public TaskPanel {
public:
    engine::Ref<Lumora::UButton> switchButton;  ///< to the buffs

    AchievementPanel() : TaskPanel(AchievementItemMode::Achievement) {}

    void OnCreated() override;
    void BeforeClose() override;

private:
    std::vector<TaskData*> DataList(int tab) const override;
    void OpenBuffs();
};

}  // namespace Vantorel
