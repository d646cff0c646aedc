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
    std::vector<engine::Vector2Int> relativeCoordinates;  ///< the cells that the piece covers, as rows and columns from the boss's cell
    std::vector<engine::Vector2> outerAnchors,
        innerAnchors;  ///< points along the piece's outer and inner side; a hit whose nearest point is an outer one does no damage

    bool isSplit() const { return isSplit_; }
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    /// Places the piece `by` rows and columns away from the boss, before the boss has arrived. For a continued battle that was left while the piece
    /// was pulled out.
    void ArriveOutside(engine::Vector2Int by);
    /// Marks the piece's cells on the field as covered. `middle`: the boss's cell.
    void Stand(engine::Vector2Int middle);
    /// Moves the piece by `by` rows and columns: away from the boss if `isSplit`, else back to it. A frozen piece doesn't come back.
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
