// Chapter 2: pendulum, gears and clock run faster and slower together. In round `stageSwitchRound` the boss comes, and from then on the clock runs
// backwards.
#pragma once

#include "battle/levels/BaseLevel.h"
#include "battle/levels/ClockBoss.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

class Level2 final : public BaseLevel {
public:
    engine::Ref<ClockBoss> boss;
    /// When the wall breaks, the objects in `breakBackground` disappear, and those in `brokenBackground` appear.
    std::vector<engine::Ref<engine::Object>> breakBackground, brokenBackground;
    float clockRotateSpeed = 1;
    float bossBreakTimeAdd = 0;  ///< how much faster the clock runs because the boss has lost pieces; added to `clockRotateSpeed`

    float clockFinalSpeed() const { return clockRotateSpeed + bossBreakTimeAdd; }
    float clockRotateDir() const { return hasStageSwitched_ ? 1.0f : -1.0f; }
    /// Returns how fast pendulum and gears run, as a factor of their normal speed. The factor applies to real time, not to game time.
    float Pace() const { return clockRotateSpeed * clockFinalSpeed(); }
    void TweenSpeed(float speed, float seconds, engine::TweenClock clock = engine::TweenClock::Scaled);

    /// Breaks the wall on which the clock hangs. Called when the boss has taken the clock's hand.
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

/// Activates the object `boss` when the event `SET_BOSS_ACTIVE` is raised.
class SetBossActive final : public engine::Component {
public:
    engine::Ref<engine::Object> boss;
    void OnCreated() override;
    FIELDS(boss)

private:
    void Activate();
};

/// A pendulum that swings, and raises the event `CLOCK_PENDULUM_SWITCH` near the end of each swing.
class Pendulum final : public engine::Component {
public:
    /// `maxAngle`: how far the pendulum swings to each side, in degrees. `maxAngularVelocity`: its speed at the lowest point, in degrees per second,
    /// while `Level2::Pace` is 1.
    float maxAngle = 20, maxAngularVelocity = 60;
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
