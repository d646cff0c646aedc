// The tasks of a new player's first week: a list for each of seven days, which open one after another. Tasks pay points, and points open chests. The
// reward of the last chest is visible from the start. When the week is over, the panel closes.
#pragma once

#include <array>
#include <string>

#include "ui/game/meta/BoxAward.h"
#include "ui/game/meta/TaskPanel.h"

namespace Vantorel {

class RookieTaskPanel final : public TaskPanel {
public:
    static constexpr int DAYS = 7;

    engine::Ref<Lumora::UButton> closeBtn;
    std::array<engine::Ref<Lumora::UButton>, DAYS> selectButton;  ///< one button for each day; opens the day's tasks
    engine::Ref<BoxBar> boxes;
    engine::Ref<RewardItem> boxReward;  ///< the reward of the last chest, shown in that chest's place
    engine::Ref<Lumora::UText> pointTxt, boxRewardPoint, closeTimeTxt;

    RookieTaskPanel() : TaskPanel(AchievementItemMode::RookieTask) {}

    /// Whether the player can open the last chest: he has enough points and hasn't opened it yet.
    bool CanGetStageReward() const;
    /// Returns a duration as text, in two units: "04D 12H", "03H 59M" or "59M 59S".
    static std::string DeltaTimeDHMS(int seconds);

    void Refresh() override;
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    std::vector<TaskData*> DataList(int tab) const override;
    void InitBoxes();
    BoxAward& LastBox() const { return *boxes->Boxes().back(); }
    void UnlockDays();
    engine::Routine FollowTime();
};

}  // namespace Vantorel
