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

/// The list that a row belongs to. After a claim, the panel of that list refreshes its rows.
enum class AchievementItemMode { Achievement, RookieTask, DailyTask };

class AchievementItem final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< controllers: "mode" has a page for each list; "grey" 1: claimed
    engine::Ref<RewardItem> reward;        ///< shows one thing of the reward
    engine::Ref<Lumora::UText> title, progressTxt, buttonTxt;
    engine::Ref<Lumora::UText> pointNum;  ///< the points that a rookie task pays
    engine::Ref<Lumora::UProgress> progress;
    engine::Ref<Lumora::UButton> button;  ///< controller "color" 0: claims the reward; 1: opens the panel for the task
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
