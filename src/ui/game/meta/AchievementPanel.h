// The fifth tab of the home scene: the achievements in progress and, behind its second tab, the claimed ones. A button opens the collection of buffs.
#pragma once

#include "ui/game/meta/TaskPanel.h"

namespace Vantorel {

class AchievementPanel final : public TaskPanel {
public:
    engine::Ref<Lumora::UButton> switchButton;  ///< opens the collection of buffs

    AchievementPanel() : TaskPanel(AchievementItemMode::Achievement) {}

    void OnCreated() override;
    void BeforeClose() override;

private:
    std::vector<TaskData*> DataList(int tab) const override;
    void OpenBuffs();
};

}  // namespace Vantorel
