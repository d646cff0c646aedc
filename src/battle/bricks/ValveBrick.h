// One of the two valves that are the boss of the first chapter. It hangs at the top of the field, and takes no cell.
#pragma once

#include "battle/bricks/LevelBrick.h"

namespace Vantorel {

class ValveBrick final : public LevelBrick {
public:
    engine::Ref<engine::SpriteRenderer> wheel;
    engine::AssetRef<engine::Sprite> face;  ///< sprite without the wheel, which turns behind it; `BrickConfig::picture` shows both

    /// Only shows that the boss uses a skill: spins the wheel and plays an effect. `Level1` applies the skill, which rearranges the portals.
    void UseSkill();
    void SetSpriteLayer(engine::SortingLayer layer);

    void OnFirstFrame() override;
    void OnHit(HitContext& hit, float damage) override;
    /// Limits the damage of a hit: the valve loses only 1 to 3 hit points, however strong the hit is.
    void OnFinalDamage(FinalDamageInfo& damage, HitContext& hit) override;
    void OnDie() override;

    FIELDS_AND(LevelBrick, wheel, face)

private:
    const engine::Sprite* Picture() const override { return face.Get(); }
    engine::Routine DieInCloseUp();  ///< shows the death of the last valve, with which the battle is won
    void Burst();
};

}  // namespace Vantorel
