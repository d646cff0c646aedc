// The row of a task in the lists of achievements, rookie tasks and daily tasks: what to do, the progress, the reward, and one button that claims the
// reward or opens the panel where the task is done. The row keeps no state of its own: it reads the player record in `Init` and at each press.
#pragma once

#include "archive/TaskArchive.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/controls/UProgress.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/RewardItem.h"

namespace Vantorel {

/// The list of tasks that a row belongs to.
enum class AchievementItemMode { Achievement, RookieTask, DailyTask };

class AchievementItem final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< the row; page 1 of its controller "grey" marks a claimed reward
    engine::Ref<RewardItem> reward;        ///< shows one item or chip of the reward
    engine::Ref<Lumora::UText> title, progressTxt, buttonTxt;
    engine::Ref<Lumora::UText> pointNum;  ///< the points that a rookie task gives; hidden for other tasks
    engine::Ref<Lumora::UProgress> progress;
    engine::Ref<Lumora::UButton> button;  ///< claims the reward, or opens the panel where the task is done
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
