// One of the four pieces around the clock boss: steel outside, soft inside and at its open end. It stays where the boss puts it.
#pragma once

#include <vector>

#include "bricks/LevelBrick.h"

namespace Vantorel {

class ClockBoss;

class ClockBossBrick final : public LevelBrick {
public:
    engine::Ref<ClockBoss> boss;
    std::vector<engine::Vector2Int> relativeCoordinates;  ///< its cells, rows and columns from the boss's own
    std::vector<engine::Vector2> outerAnchors, innerAnchors;  ///< a hit belongs to the side with the nearest one

    bool isSplit() const { return isSplit_; }
    void Save(BrickProgress& progress) const override;
    void GoOn(const BrickProgress& progress) override;
    /// Stood outside when the battle was left: it arrives there, so many rows and columns from home.
    void ArriveOutside(engine::Vector2Int by);
    /// Takes its cells around the boss's.
    void Stand(engine::Vector2Int middle);
    /// Pulled out, or back home: so many rows and columns. A frozen one stays out.
    void Shift(engine::Vector2Int middle, engine::Vector2Int by, bool isSplit, RemainEvent::Hold hold);

    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    void OnFirstFrame() override;

    FIELDS_AND(LevelBrick, boss, relativeCoordinates, outerAnchors, innerAnchors)

private:
    const engine::Sprite* Picture() const override { return nullptr; }  ///< each piece keeps its own; the kind's is the watch
    void Displace(engine::Vector2Int by);
    float MinDistance(engine::Vector2 point, const std::vector<engine::Vector2>& anchors) const;

    bool isSplit_ = false;
    engine::Tween move_;
};

}  // namespace Vantorel
