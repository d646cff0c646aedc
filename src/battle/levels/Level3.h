// Chapter 3, whose boss is a big game console.
//
// When a battery (`PowerBrick`) dies, or the black hole throws balls out, the battle moves inside the console for some seconds. There the floor
// throws balls back, and skills and elements hurt the boss everywhere.
#pragma once

#include "battle/bricks/CircuitBoardBossBrick.h"
#include "battle/levels/BaseLevel.h"

namespace Vantorel {

class Level3 final : public BaseLevel {
public:
    static constexpr int BOSS_ROW = 2, BOSS_COL = 4;

    engine::Ref<CircuitBoardBossBrick> boss;
    engine::Ref<engine::Collider> ground;  ///< the floor: it ends the flight of balls, but throws them back while `IsInside()` is true
    engine::Ref<engine::Object> floor;  ///< the picture of the floor; only visible while the floor throws balls back

    bool IsInside() const { return isInside_; }
    /// Returns whether the battle is taking place inside the game console that is the boss of chapter 3. False in other chapters.
    static bool IsPlayedInside();
    /// Moves the battle for some seconds inside this chapter's boss, a big game console, where the floor throws balls back. The new view opens in a
    /// circle around `position`, in world space. No-op if the battle is there already.
    void EnterInsideWorld(engine::Vector3 position);
    /// Moves the battle for some seconds inside this chapter's boss, a big game console, where the floor throws balls back. The view changes without
    /// an animation. No-op if the battle is there already.
    void SetInside();

    float GetBossHealth() const override { return boss && !boss->isDestroyed ? boss->Hp() : 0; }
    void CheckBossGenerate(int round) override;

    void OnCreated() override;
    void OnFirstFrame() override;

    FIELDS_AND(BaseLevel, boss, ground, floor)

private:
    engine::Routine GenerateBoss();
    engine::Routine Inside();
    void SetFloorSolid(bool isSolid);

    bool isInside_ = false;
};

/// A light that runs along a line of the circuit board in the background, again and again.
class TrackLight final : public engine::Component {
public:
    std::vector<engine::Vector2> points;  ///< corners of the path along which the light moves, in the parent's local space
    float speed = 2;
    void OnFrame() override;
    FIELDS(points, speed)

private:
    size_t passed_ = 0;  ///< how many of the `points` the light has passed; also the index of the next one
};

}  // namespace Vantorel
