// The panel of the tasks for new players: a list for each of seven days, which unlock one after another. The tasks give points, and each chest opens
// at a certain number of points. The reward of the last chest is visible from the start. When the tasks expire, the panel closes.
#pragma once

#include <array>
#include <string>

#include "panels/meta/BoxAward.h"
#include "panels/meta/TaskPanel.h"

namespace Vantorel {

class RookieTaskPanel final : public TaskPanel {
public:
    static constexpr int DAYS = 7;

    engine::Ref<Lumora::UButton> closeBtn;
    std::array<engine::Ref<Lumora::UButton>, DAYS> selectButton;  ///< a button for each of the seven days, which shows the day's tasks
    engine::Ref<BoxBar> boxes;
    engine::Ref<RewardItem> boxReward;  ///< shows the reward of the last chest in the place of that chest; a tap claims it
    engine::Ref<Lumora::UText> pointTxt, boxRewardPoint, closeTimeTxt;

    RookieTaskPanel() : TaskPanel(AchievementItemMode::RookieTask) {}

    /// Whether the player can open the last chest: he has enough points and hasn't opened it yet.
    bool CanGetStageReward() const;
    /// Returns a duration as text, in its two largest units: "04D 12H", "03H 59M" or "59M 59S".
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
