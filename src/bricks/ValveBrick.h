// A boss valve of the first chapter. It belongs to the chapter, not to the field: it takes no cell and is never pooled.
#pragma once

#include "bricks/BaseBrick.h"

namespace Vantorel {

class ValveBrick final : public BaseBrick {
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
    void OnBossActionEnter() override {}

    FIELDS_AND(BaseBrick, wheel)
};

}  // namespace Vantorel
