// Chapter 2: pendulum, gears and clock run at one common speed. From `stageSwitchRound` on its boss is there, and the clock runs the other way
// round.
#pragma once

#include "engine/scene/Tween.h"
#include "levels/BaseLevel.h"
#include "levels/ClockBoss.h"

namespace Vantorel {

class Level2 final : public BaseLevel {
public:
    engine::Ref<ClockBoss> boss;
    std::vector<engine::Ref<engine::Object>> breakBackground, brokenBackground;  ///< hidden and shown when the wall breaks
    float clockRotateSpeed = 1;
    float bossBreakTimeAdd = 0;  ///< the speed that the boss's lost pieces add

    float clockFinalSpeed() const { return clockRotateSpeed + bossBreakTimeAdd; }
    float clockRotateDir() const { return hasStageSwitched_ ? 1.0f : -1.0f; }
    /// Speed factor of pendulum and gears, in real time.
    float Pace() const { return clockRotateSpeed * clockFinalSpeed(); }
    void TweenSpeed(float speed, float seconds, engine::TweenClock clock = engine::TweenClock::Scaled);

    /// Breaks the wall: called when the boss has taken the clock's hand from it.
    void LevelExplore();

    float GetBossHealth() const override { return boss ? boss->GetBossHealth() : 0; }
    void CheckBossGenerate(int round) override;
    void DoBossAction() override;
    LevelRecord Save() const override;
    void Restore(const LevelRecord& record) override;
    void OnFirstFrame() override;

    FIELDS_AND(BaseLevel, boss, breakBackground, brokenBackground)

private:
    engine::Routine GenerateBoss();
    engine::Tween speed_;
};

/// Activates `boss` when the chapter raises `SET_BOSS_ACTIVE`.
class SetBossActive final : public engine::Component {
public:
    engine::Ref<engine::Object> boss;
    void OnCreated() override;
    void OnDestroyed() override;
    FIELDS(boss)

private:
    void Activate();
};

/// Swings, and raises `CLOCK_PENDULUM_SWITCH` near the end of each swing.
class Pendulum final : public engine::Component {
public:
    float maxAngle = 20, maxAngularVelocity = 60;  ///< degrees, and degrees a second at the bottom
    void OnCreated() override;
    void OnFrame() override;
    FIELDS(maxAngle, maxAngularVelocity)

private:
    float angle_ = 0, initAngle_ = 0, direction_ = 1;
    bool beatIsDue_ = true;
};

class RotateGear final : public engine::Component {
public:
    bool clockwise = false;
    float angularVelocity = 20;
    void OnFrame() override;
    FIELDS(clockwise, angularVelocity)
};

}  // namespace Vantorel
