// Chapter 2: everything ticks at the pace of one clock. From some round on its boss is there, and the clock runs the other way.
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
    float bossBreakTimeAdd = 0;  ///< each lost piece of the boss makes it faster

    float clockFinalSpeed() const { return clockRotateSpeed + bossBreakTimeAdd; }
    float clockRotateDir() const { return hasStageSwitched_ ? 1.0f : -1.0f; }
    /// Of pendulum and gears, in real time.
    float Pace() const { return clockRotateSpeed * clockFinalSpeed(); }
    void TweenSpeed(float speed, float seconds, engine::TweenClock clock = engine::TweenClock::Scaled);

    /// The wall breaks: the boss has taken the clock's hand.
    void LevelExplore();

    float GetBossHealth() const override { return boss ? boss->GetBossHealth() : 0; }
    void CheckBossGenerate(int round) override;
    void DoBossAction() override;
    LevelRecord Save() const override;
    void GoOn(const LevelRecord& record) override;
    void OnFirstFrame() override;

    FIELDS_AND(BaseLevel, boss, breakBackground, brokenBackground)

private:
    engine::Routine GenerateBoss();
    engine::Tween speed_;
};

/// Switches its boss on when the chapter calls for it.
class SetBossActive final : public engine::Component {
public:
    engine::Ref<engine::Object> boss;
    void OnCreated() override;
    void OnDestroyed() override;
    FIELDS(boss)

private:
    void Activate();
};

/// Swings, and gives the beat: one near the end of each way.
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
