// Fire and ice stay on the brick that they hit, wind and thunder act at once, and where two meet they react, if the run owns the reaction.
#pragma once

#include <functional>

#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "core/Singleton.h"
#include "core/data/EffectPair.h"
#include "core/data/TriggerRule.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class ElementManager : public Singleton<ElementManager> {
public:
    void Init();
    static ElementType RandomElement();

    /// One element on one brick. `first`: not caused by another reaction; for the counters.
    void ElementReaction(BaseBrick* brick, ElementType element, engine::Vector2 position, engine::Vector2 direction, HitContext& hit, int level,
                         bool first);
    /// The burns of the round's end, in pulses.
    void DebuffSettlement();
    void ElementWeather(ElementType element);
    /// The field trembles more and more, then is struck; the turn waits. `onShake`: with the number of shakes that are left.
    engine::Routine Weather(EffectPair before, EffectPair strike, std::function<void(int)> onShake);
    struct Strike {
        float damage = 0;
        int level = 1;
    };
    /// Every brick rolls.
    void StrikeField(ElementType element, RandomExecutor& rule, const Strike& strike);
    /// Strikes the brick, then runs on through burning and frozen neighbours, wave by wave.
    void OnThunderHit(BaseBrick& brick, const HitContext& hit, int level);

    // Elements that spread without a ball, whether or not the run owns their reaction.
    void FireDeffuse(BaseBrick* brick, int fireLayer);
    void IceDeffuse(BaseBrick* brick);
    /// Strikes any brick but props; without a hit it makes its own.
    void RandomLighting(const HitContext* hit);
    /// A moment later; the turn waits.
    void DelayRandomLighting(const HitContext* hit);

    ElementType usedElement = ElementType::None;  ///< of the character's evolution
    RemainEvent remainEvent;

private:
    void MeltPlay(BaseBrick& brick, int multi, HitContext& hit);
    /// Melts under a hit of its own.
    void MeltAway(BaseBrick& brick, int multi);
    void WindReaction(engine::Vector2 position, engine::Vector2 direction, const HitContext& hit);
    void BigWind(engine::Vector2 position, engine::Vector2 direction, const HitContext& hit);
    void ThunderPlay(engine::Vector2 position, ElementType brickElement, const HitContext& hit, int level);
    engine::Routine Conduct(engine::Ref<BaseBrick> first, HitContext hit, int level);
    engine::Routine Burn(engine::Ref<BaseBrick> brick);
    engine::Routine WeatherPlay(ElementType element);
    static Strike FinalStrike(ElementType element);
};

}  // namespace Vantorel
