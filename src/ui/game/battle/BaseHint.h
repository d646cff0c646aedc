// A hint that stays on the field for some rounds, or until the player has done what it asks for. `HintManager` makes and removes it.
#pragma once

#include "battle/StatisticQueries.h"
#include "engine/scene/Component.h"

namespace Vantorel {

struct HintSetting;

class BaseHint : public engine::Component {
public:
    bool MoveWithBricks = false;              ///< moves down by one row with each round
    StatisticQueryBrickKill RemoveCondition;  ///< removes the hint early; without a template only the rounds count

    virtual void Init(const HintSetting& setting);
    virtual void OnRoundEnd();

    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(MoveWithBricks, RemoveCondition)

protected:
    int remainRound_ = 0;

private:
    void RemoveTest(const StatisticableEvent& event);
    StatisticQuery query_;  ///< made from `RemoveCondition`; without a condition it is never fulfilled
};

}  // namespace Vantorel
