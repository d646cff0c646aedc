// A hint that stays on the field for some rounds, or until the player has done what it asks for. `HintManager` makes and removes it.
#pragma once

#include "battle/StatisticQueries.h"
#include "engine/scene/Component.h"

namespace Vantorel {

struct HintSetting;

class BaseHint : public engine::Component {
public:
    bool MoveWithBricks = false;              ///< the hint moves down by one row with each round, as bricks do
    bool MoveWithBoss = false;                ///< the hint moves sideways with the final boss: its x = 0 is the boss's middle
    StatisticQueryBrickKill RemoveCondition;  ///< a condition that removes the hint before its last round, such as the first hit; optional

    virtual void Init(const HintSetting& setting);
    virtual void OnRoundEnd();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    FIELDS(MoveWithBricks, MoveWithBoss, RemoveCondition)

protected:
    int remainRound_ = 0;

private:
    void RemoveTest(const StatisticableEvent& event);
    StatisticQuery query_;  ///< checks whether `RemoveCondition` is fulfilled; never fulfilled without a condition
};

}  // namespace Vantorel
