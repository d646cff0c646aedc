// A hint that stands on the field for some rounds, or until the player has done what it asks for. `HintManager` makes and removes it.
#pragma once

#include "battle/StatisticQueries.h"
#include "engine/scene/Component.h"

namespace Vantorel {

struct HintSetting;

class BaseHint : public engine::Component {
public:
    bool MoveWithBricks = false;              ///< a row down with each round
    StatisticQueryBrickKill RemoveCondition;  ///< without a template the rounds alone count

    virtual void Init(const HintSetting& setting);
    virtual void OnRoundEnd();

    void OnEnabled() override;
    void OnDisabled() override;
    FIELDS(MoveWithBricks, RemoveCondition)

protected:
    int remainRound_ = 0;

private:
    void RemoveTest(const StatisticableEvent& event);
    StatisticQuery query_;  ///< its comparison is false until there is a condition
};

}  // namespace Vantorel
