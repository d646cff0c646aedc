// The elements of balls and skills. Fire and ice stay on the brick that they hit; wind and thunder act immediately. If a second element meets one
// that stays on a brick, the two react, if a buff allows that reaction.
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

    /// Applies an element to a brick, where it may react with the element that the brick already has. `level`: strength of the element; wind of level
    /// 0 does nothing. `first`: false if a buff's action applies the element; only for the listeners of `StatisticsManager::OnElement`.
    void ElementReaction(BaseBrick* brick, ElementType element, engine::Vector2 position, engine::Vector2 direction, HitContext& hit, int level,
                         bool first);
    /// Called when the field settles after a shot: all burning bricks take damage, and their fire lasts one round less. The turn waits for that.
    void DebuffSettlement();
    /// Starts the weather of an element, such as a thunderstorm, which strikes bricks all over the field. No-op if it could strike none.
    void ElementWeather(ElementType element);
    /// Shows a storm or another weather: first the effect `before`, while the view shakes more and more, then the effect `strike`. The turn waits
    /// until the storm is over. This function deals no damage: the caller does that in `onShake`, which gets the number of shakes that are left. At 0
    /// the weather strikes.
    engine::Routine Weather(EffectPair before, EffectPair strike, std::function<void(int)> onShake);
    struct Strike {
        float damage = 0;
        int level = 1;
    };
    /// Applies the element to bricks all over the field, and damages them if `strike.damage` is above 0. `rule` decides at random for each brick
    /// whether it is hit. Props and immune bricks are never hit.
    void StrikeField(ElementType element, RandomExecutor& rule, const Strike& strike);
    /// Strikes the brick with thunder. If buffs allow it, the thunder then runs on through burning and frozen neighbours, wave by wave. `level`: from
    /// 2 on, each strike is bigger, and can also hit the bricks next to its own.
    void OnThunderHit(BaseBrick& brick, const HitContext& hit, int level);

    /// Not used at present. Sets a brick on fire without a hit. `fireLayer`: the level of burning, which is added to the brick's own. A frozen brick
    /// thaws instead, and takes damage that grows with `fireLayer`.
    void FireDeffuse(BaseBrick* brick, int fireLayer);
    /// Not used at present. Freezes a brick without a hit. A burning brick stops burning instead, and takes damage.
    void IceDeffuse(BaseBrick* brick);
    /// Lets lightning strike a random brick. Props, which are collected instead of killed, are never struck. `hit`: the hit that has caused the
    /// lightning; null: no hit.
    void RandomLighting(const HitContext* hit);
    /// Lets lightning strike a random brick after a short delay, in which the turn waits. `hit`: the hit that has caused it; null: no hit.
    void DelayRandomLighting(const HitContext* hit);

    /// The element of the transformed character; `None` if the character isn't transformed. Balls without an element of their own get it, too.
    ElementType usedElement = ElementType::None;
    RemainEvent remainEvent;

private:
    void MeltPlay(BaseBrick& brick, int multi, HitContext& hit);
    /// Damages the brick and ends its fire or ice, because the opposite element has spread to it without a hit. `multi`: the level of the fire, by
    /// which the damage is multiplied.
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
