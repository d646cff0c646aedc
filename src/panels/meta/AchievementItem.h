// A row in a list of tasks: what to do, the progress, the reward, and one button that claims the reward or opens the panel where the player can do
// the task. The row shows the task's state at the last call of `Init`; `TaskPanel` calls it again at each refresh.
#pragma once

#include "archive/TaskArchive.h"
#include "engine/scene/Component.h"
#include "panels/RewardItem.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UProgress.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

/// The list in which a row of a task stands. `RookieTask`: the tasks for new players. `DailyTask`: the daily and the weekly tasks.
enum class AchievementItemMode { Achievement, RookieTask, DailyTask };

class AchievementItem final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< the row's own widget, greyed out after the reward was claimed
    engine::Ref<RewardItem> reward;        ///< shows one item or chip of the reward
    engine::Ref<Lumora::UText> title, progressTxt, buttonTxt;
    engine::Ref<Lumora::UText> pointNum;  ///< shows the number of points in the reward; only tasks for new players give points
    engine::Ref<Lumora::UProgress> progress;
    engine::Ref<Lumora::UButton> button;  ///< claims the reward, or opens the panel where the player can do the task
    int taskId = 0;
    AchievementItemMode mode{};

    void Init(TaskData& data, AchievementItemMode list);

    FIELDS(self, reward, title, progressTxt, buttonTxt, pointNum, progress, button)

private:
    void InitReward(ItemBuffGroup award);
    void InitButton(TaskData& data);
    void Claim();
    void GoToLink();
};

}  // namespace Vantorel
