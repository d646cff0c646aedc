// One of the four pieces that close around the clock boss (battle/levels/ClockBoss.h). Each covers two cells. Balls hurt a piece on its inner side,
// but not on its outer side. The pieces move only when they are pulled apart or close again.
#pragma once

#include <vector>

#include "battle/bricks/LevelBrick.h"

namespace Vantorel {

class ClockBoss;

class ClockBossBrick final : public LevelBrick {
public:
    engine::Ref<ClockBoss> boss;
    std::vector<engine::Vector2Int> relativeCoordinates;  ///< the cells that the piece covers, as rows and columns from the boss's cell
    /// Points along the piece's outer and inner side, relative to its position. A ball's hit does damage only if the nearest point is an inner one.
    std::vector<engine::Vector2> outerAnchors, innerAnchors;

    bool isSplit() const { return isSplit_; }
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    /// Moves this piece of the clock boss outwards, without animation. `by`: how far, in rows and columns. Called when a battle is continued that was
    /// saved while the boss's pieces were apart.
    void ArriveOutside(engine::Vector2Int by);
    /// Marks the cells that this piece covers as its own, and destroys other bricks in them. `middle`: the cell of the clock boss, between its four
    /// pieces.
    void Stand(engine::Vector2Int middle);
    /// Moves this piece of the clock boss: outwards if `isSplit`, else back. A frozen piece doesn't move back. `middle`: the boss's cell, from which
    /// the cells of its pieces are counted. `by`: how far the piece moves, in rows and columns; the caller negates it for the way back. `hold` keeps
    /// the turn waiting until the piece has arrived.
    void Shift(engine::Vector2Int middle, engine::Vector2Int by, bool isSplit, RemainEvent::Hold hold);

    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    void OnFirstFrame() override;

    FIELDS_AND(LevelBrick, boss, relativeCoordinates, outerAnchors, innerAnchors)

private:
    /// Null: each piece keeps its own sprite, because the sprite in `Config()` shows a whole watch.
    const engine::Sprite* Picture() const override { return nullptr; }
    void Displace(engine::Vector2Int by);
    float MinDistance(engine::Vector2 point, const std::vector<engine::Vector2>& anchors) const;

    bool isSplit_ = false;
    engine::Tween move_;
};

}  // namespace Vantorel
