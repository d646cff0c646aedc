// The elements. Fire and ice stay on the brick that they hit, wind and thunder act at once. Where two elements meet they react, if the battle's
// buffs include that reaction.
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

    /// Applies one element to one brick. `first`: false if the action of a buff does it.
    void ElementReaction(BaseBrick* brick, ElementType element, engine::Vector2 position, engine::Vector2 direction, HitContext& hit, int level,
                         bool first);
    /// Lets all burning bricks take their damage at the end of the round, in pulses.
    void DebuffSettlement();
    /// Starts the weather of an element, which strikes the whole field.
    void ElementWeather(ElementType element);
    /// Shows a weather: the view shakes more and more, then the strike comes. The turn waits. `onShake` is called before the first shake and
    /// after each, with the number of shakes that are left.
    engine::Routine Weather(EffectPair before, EffectPair strike, std::function<void(int)> onShake);
    struct Strike {
        float damage = 0;
        int level = 1;
    };
    /// Strikes the whole field: `rule` decides for each brick whether it is hit.
    void StrikeField(ElementType element, RandomExecutor& rule, const Strike& strike);
    /// Strikes the brick, then runs on through burning and frozen neighbours, wave by wave.
    void OnThunderHit(BaseBrick& brick, const HitContext& hit, int level);

    // Elements that spread without a ball. They react even if the battle's buffs don't include the reaction.
    void FireDeffuse(BaseBrick* brick, int fireLayer);
    void IceDeffuse(BaseBrick* brick);
    /// Lets lightning strike a random brick that is no prop. `hit`: what has caused it; null: nothing.
    void RandomLighting(const HitContext* hit);
    /// The same a moment later; the turn waits.
    void DelayRandomLighting(const HitContext* hit);

    ElementType usedElement = ElementType::None;  ///< of the character's evolution
    RemainEvent remainEvent;

private:
    void MeltPlay(BaseBrick& brick, int multi, HitContext& hit);
    /// Like `MeltPlay`, but as a hit of its own.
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
