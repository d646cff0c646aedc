// One of the two valves that are the boss of the first chapter. It hangs above the field and takes no cell.
#pragma once

#include "bricks/LevelBrick.h"

namespace Vantorel {

class ValveBrick final : public LevelBrick {
public:
    engine::Ref<engine::SpriteRenderer> wheel;

    /// Only spins the wheel, to show that the boss uses its skill. `Level1` applies the skill, which changes the portals.
    void UseSkill();
    void SetSpriteLayer(engine::SortingLayer layer);

    void OnFirstFrame() override;
    void OnHit(HitContext& hit, float damage) override;
    /// Reduces the valve's hit points by 1 to 3, however strong the hit is.
    void OnFinalRealDamage(HitContext& hit, float damage) override;
    void OnDie() override;

    FIELDS_AND(LevelBrick, wheel)
};

}  // namespace Vantorel
