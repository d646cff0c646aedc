// Today's ranking of a game mode: the best players in the player's part of the world, and below them his own rank. In the ranking of the endless run,
// a button starts such a run.
//
// Until the server answers, the panel shows the last list that the game has received. If there is none, it shows only the player's own row.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "panels/BasePanel.h"
#include "panels/CommonIconNum.h"
#include "panels/EntriesLayout.h"
#include "platform/server/RankUtils.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

struct RankPanelInfo : BaseInfo {
    explicit RankPanelInfo(LevelType type) : levelType(type) {}
    LevelType levelType;  ///< the game mode whose ranking is shown: `Challenge` or `Endless`
};

class RankPanel final : public BasePanel {
public:
    static constexpr int NO_RANK = std::numeric_limits<int>::max();

    engine::Ref<Lumora::UText> countDownText;
    engine::Ref<EntriesLayout> entriesLayout;
    engine::Ref<Lumora::ULayoutBox> layout;
    engine::Ref<Lumora::UComponent> cellPrefab, myCell;
    engine::Ref<Lumora::UButton> goButton, closeButton;
    engine::Ref<CommonIconNum> iconNum;
    int myNum = NO_RANK;
    std::string myScore = "0";

    void OnCreated() override;
    /// Expects a `RankPanelInfo`, which selects the ranking. Null selects the ranking of the endless run.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnFrame() override;

    /// Replaces the shown list of players. `rankList`: the players, the best first; null if no list was received yet.
    void InitRankList(const std::vector<RankUtils::Row>* rankList);

    /// Returns a duration as "05:07:09" (hours, minutes, seconds) or, from one day on, as "1.05:07:09".
    static std::string TimeLeft(int seconds);

private:
    LevelType Type() const;
    int ModePage() const;
    void Ask();
    void SetCellPage(Lumora::UComponent& cell, int num, const RankUtils::Row& row);
    void RecordRank(int num) const;
    void InitEndless();
    void ShowPrice();
    void OnGoClick(Lumora::UContent*, Lumora::FPointerEventData&);

    std::vector<engine::Ref<Lumora::UComponent>> rows_;
    int64_t day_ = 0;  ///< the day whose ranking is shown, as the time when it ends, in UTC seconds
};

}  // namespace Vantorel
