// A boss valve of the first chapter. It hangs above the field and takes no cell.
#pragma once

#include "bricks/LevelBrick.h"

namespace Vantorel {

class ValveBrick final : public LevelBrick {
public:
    engine::Ref<engine::SpriteRenderer> wheel;

    /// The wheel spins, and the portals answer.
    void UseSkill();
    void SetSpriteLayer(engine::SortingLayer layer);

    void OnFirstFrame() override;
    void OnHit(HitContext& hit, float damage) override;
    /// Between 1 and 3 hit points, whatever the damage.
    void OnFinalRealDamage(HitContext& hit, float damage) override;
    void OnDie() override;

    FIELDS_AND(LevelBrick, wheel)
};

}  // namespace Vantorel
