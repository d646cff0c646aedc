// A boss valve of the first chapter. It hangs above the field and takes no cell.
#pragma once

#include "bricks/LevelBrick.h"

namespace Vantorel {

class ValveBrick final : public LevelBrick {
public:
    engine::Ref<engine::SpriteRenderer> wheel;

    /// Shows that the boss uses its skill: the wheel spins. `Level1` changes the portals.
    void UseSkill();
    void SetSpriteLayer(engine::SortingLayer layer);

    void OnFirstFrame() override;
    void OnHit(HitContext& hit, float damage) override;
    /// Takes between 1 and 3 hit points, however strong the hit is.
    void OnFinalRealDamage(HitContext& hit, float damage) override;
    void OnDie() override;

    FIELDS_AND(LevelBrick, wheel)
};

}  // namespace Vantorel
