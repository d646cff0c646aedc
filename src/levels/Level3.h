// Chapter 3, whose boss is a games console. When a battery (`PowerBrick`) dies, or a black hole throws balls out, the battle is played inside the
// console for some seconds: the floor throws the balls back, and skills and elements hurt the boss.
#pragma once

#include "bricks/CircuitBoardBossBrick.h"
#include "levels/BaseLevel.h"

namespace Vantorel {

class Level3 final : public BaseLevel {
public:
    static constexpr int BOSS_ROW = 2, BOSS_COL = 4;

    engine::Ref<CircuitBoardBossBrick> boss;
    engine::Ref<engine::Collider> ground;  ///< the floor, which ends a ball's flight

    bool IsInside() const { return isInside_; }
    /// Returns whether the battle is being played inside the console; false in other chapters.
    static bool IsPlayedInside();
    /// Takes the battle inside the console for some seconds. The view of the inside opens in a circle around `position`. No-op if the battle is
    /// inside already.
    void EnterInsideWorld(engine::Vector3 position);
    /// Takes the battle inside the console for some seconds, without the animation of `EnterInsideWorld`. No-op if the battle is inside already.
    void SetInside();

    float GetBossHealth() const override { return boss && !boss->isDestroyed ? boss->Hp() : 0; }
    void CheckBossGenerate(int round) override;

    void OnCreated() override;
    void OnDestroyed() override;
    void OnFirstFrame() override;

    FIELDS_AND(BaseLevel, boss, ground)

private:
    engine::Routine GenerateBoss();
    engine::Routine Inside();
    void SetFloorSolid(bool isSolid);

    bool isInside_ = false;
};

/// A light that runs along a track of the console, again and again.
class TrackLight final : public engine::Component {
public:
    std::vector<engine::Vector2> points;  ///< corners of the track, in the parent's local space
    float speed = 2;
    void OnFrame() override;
    FIELDS(points, speed)

private:
    size_t passed_ = 0;  ///< index of the point towards which the light runs
};

}  // namespace Vantorel
