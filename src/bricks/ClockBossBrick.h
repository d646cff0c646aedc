// One of the four pieces around the clock boss (levels/ClockBoss.h). Balls don't hurt it at its outer side, only at its inner side and its open end.
// It moves only when the boss pulls it out or takes it back.
#pragma once

#include <vector>

#include "bricks/LevelBrick.h"

namespace Vantorel {

class ClockBoss;

class ClockBossBrick final : public LevelBrick {
public:
    engine::Ref<ClockBoss> boss;
    std::vector<engine::Vector2Int> relativeCoordinates;  ///< the cells that it covers: rows and columns from the boss's cell
    std::vector<engine::Vector2> outerAnchors, innerAnchors;  ///< a hit belongs to the side with the nearest point: hard outside, soft inside

    bool isSplit() const { return isSplit_; }
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    /// Moves the piece outwards by so many rows and columns, before the boss has arrived: for a battle that was left while the piece was pulled
    /// out.
    void ArriveOutside(engine::Vector2Int by);
    /// Covers its cells on the field. `middle`: the boss's cell.
    void Stand(engine::Vector2Int middle);
    /// Moves the piece by so many rows and columns: outwards if `isSplit`, else back to the boss. A frozen piece stays out.
    void Shift(engine::Vector2Int middle, engine::Vector2Int by, bool isSplit, RemainEvent::Hold hold);

    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    void OnFirstFrame() override;

    FIELDS_AND(LevelBrick, boss, relativeCoordinates, outerAnchors, innerAnchors)

private:
    const engine::Sprite* Picture() const override { return nullptr; }  ///< each piece keeps its own sprite: the kind's picture is a whole watch
    void Displace(engine::Vector2Int by);
    float MinDistance(engine::Vector2 point, const std::vector<engine::Vector2>& anchors) const;

    bool isSplit_ = false;
    engine::Tween move_;
};

}  // namespace Vantorel
