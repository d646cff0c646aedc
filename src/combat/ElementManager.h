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

    /// Applies an element to a brick, where it may react with the brick's own. `first`: false if `ActionPlayer` does it as the action of a buff, else
    /// true.
    void ElementReaction(BaseBrick* brick, ElementType element, engine::Vector2 position, engine::Vector2 direction, HitContext& hit, int level,
                         bool first);
    /// Called at the end of the round: all burning bricks take their damage, in several pulses.
    void DebuffSettlement();
    /// Starts the weather of an element, such as a thunderstorm, which strikes bricks all over the field.
    void ElementWeather(ElementType element);
    /// Shows a weather: the view shakes more and more, then the strike comes. The turn waits until it is over. `onShake` is called before the first
    /// shake and after each, with the number of shakes that are left.
    engine::Routine Weather(EffectPair before, EffectPair strike, std::function<void(int)> onShake);
    struct Strike {
        float damage = 0;
        int level = 1;
    };
    /// Strikes the bricks of the whole field; `rule` decides at random for each brick whether it is hit.
    void StrikeField(ElementType element, RandomExecutor& rule, const Strike& strike);
    /// Strikes the brick with thunder, which then runs on through burning and frozen neighbours, wave by wave.
    void OnThunderHit(BaseBrick& brick, const HitContext& hit, int level);

    // `FireDeffuse` and `IceDeffuse` set a brick on fire or freeze it without a hit, when an element spreads. The element reacts with the brick's own
    // even if no buff of the battle allows that reaction.
    void FireDeffuse(BaseBrick* brick, int fireLayer);
    void IceDeffuse(BaseBrick* brick);
    /// Lets lightning strike a random brick that is no prop. `hit`: the hit that has caused it; null: no hit.
    void RandomLighting(const HitContext* hit);
    /// Lets lightning strike a random brick after a short delay, in which the turn waits. `hit`: the hit that has caused it; null: no hit.
    void DelayRandomLighting(const HitContext* hit);

    ElementType usedElement = ElementType::None;  ///< element of the character's current evolution
    RemainEvent remainEvent;

private:
    void MeltPlay(BaseBrick& brick, int multi, HitContext& hit);
    /// Damages the brick and ends its fire or ice, as an opposite element has spread to it without a hit.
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
