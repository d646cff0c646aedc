// The ranking of a mode: its best players, and below them the player's own place. That of the endless run is also the way into one.
//
// It needs no server: until that answers the panel shows the list that is known, if only the player's own row.
#pragma once

#include <limits>
#include <string>
#include <vector>

#include "platform/server/RankUtils.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/game/BasePanel.h"
#include "ui/game/CommonIconNum.h"
#include "ui/game/EntriesLayout.h"

namespace Vantorel {

struct RankPanelInfo : BaseInfo {
    explicit RankPanelInfo(LevelType type) : levelType(type) {}
    LevelType levelType;  ///< Challenge or Endless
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
    /// A `RankPanelInfo`; without one it shows the endless run.
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnFrame() override;

    /// In place of the rows that it had. Null: no list is known yet.
    void InitRankList(const std::vector<RankUtils::Row>* rankList);

    /// Until a day has ended: "05:07:09".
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
    int64_t day_ = 0;  ///< whose list and rules are shown, as its end
};

}  // namespace Vantorel
