// A task as the lists of achievements, rookie and daily tasks show it: what to do, how far that is, what it pays, and one button that claims
// the reward or leads to where the task is done. The row keeps no state: it asks the record at each filling, and again at each press.
#pragma once

#include "archive/TaskArchive.h"
#include "engine/scene/Component.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/controls/UProgress.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/RewardItem.h"

namespace Vantorel {

/// Whose list it is: that panel fills its rows anew after a claim.
enum class AchievementItemMode { Achievement, RookieTask, DailyTask };

class AchievementItem final : public engine::Component {
public:
    engine::Ref<Lumora::UComponent> self;  ///< "mode" has a page for each list; "grey" 1: claimed
    engine::Ref<RewardItem> reward;        ///< has room for one thing
    engine::Ref<Lumora::UText> title, progressTxt, buttonTxt;
    engine::Ref<Lumora::UText> pointNum;  ///< points of a rookie task stand here
    engine::Ref<Lumora::UProgress> progress;
    engine::Ref<Lumora::UButton> button;  ///< "color" 0: claims; 1: leads on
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
