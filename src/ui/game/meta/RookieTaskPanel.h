// The first week of a new player: a list of tasks for each of seven days, which open one after another. Tasks pay points, points open chests,
// and the last of these shows what lies in it. When the week is over the panel goes.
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
    std::array<engine::Ref<Lumora::UButton>, DAYS> selectButton;  ///< "locked" 1: its day is still to come
    engine::Ref<BoxBar> boxes;
    engine::Ref<RewardItem> boxReward;  ///< stands for the last chest
    engine::Ref<Lumora::UText> pointTxt, boxRewardPoint, closeTimeTxt;

    RookieTaskPanel() : TaskPanel(AchievementItemMode::RookieTask) {}

    bool CanGetStageReward() const;
    /// "04D 12H", "03H 59M" or "59M 59S".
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
