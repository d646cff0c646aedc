#include "battle/levels/Level2.h"

#include <cmath>

#include "archive/SoundManager.h"
#include "battle/GameManager.h"
#include "battle/combat/ExploreHelper.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/data/DataManager.h"

namespace Vantorel {

REGISTER_COMPONENT(Level2)
REGISTER_COMPONENT(SetBossActive)
REGISTER_COMPONENT(Pendulum)
REGISTER_COMPONENT(RotateGear)

void Level2::OnFirstFrame() {
    if (GameManager::Instance()->gameMode == GameMode::EndlessMode) stageSwitchRound = DataManager::global().endlessStageSwitchRound.GetValue(1);
}

void Level2::TweenSpeed(float speed, float seconds, engine::TweenClock clock) {
    speed_.Kill();
    speed_ = engine::TweenTo([this] { return clockRotateSpeed; }, [this](float now) { clockRotateSpeed = now; }, speed, seconds)
                 .SetClock(clock)
                 .SetOwner(this);
}

void Level2::LevelExplore() {
    for (auto& part : breakBackground) part->SetActive(false);
    for (auto& part : brokenBackground) part->SetActive(true);
    if (auto* helper = ExploreHelper::Instance()) helper->level2Explore.Explore();
    if (const auto& sounds = DataManager::global().bossClockAppear; !sounds.empty()) SoundManager::Play(sounds.front());
}

// --- The boss ---

void Level2::CheckBossGenerate(int round) {
    if (hasStageSwitched_ || round < stageSwitchRound) return;
    hasStageSwitched_ = true;
    Start(GenerateBoss());
}

engine::Routine Level2::GenerateBoss() {
    auto hold = LevelManager::Instance()->remainEvent.Take();
    AnnounceBoss();
    co_await engine::Seconds(3.2f);
    if (boss) boss->entrance = std::move(hold);
    EventCenter::EventTrigger(SET_BOSS_ACTIVE);
}

void Level2::DoBossAction() {
    if (!boss || !boss->GetObject().IsActive()) return;
    EventCenter::EventTrigger(GATHER_BOSS_BODY, &LevelManager::Instance()->remainEvent);
    boss->DoBossAction();
}

LevelRecord Level2::Save() const {
    LevelRecord record = BaseLevel::Save();
    if (boss) record.clock = boss->since;
    return record;
}

void Level2::Restore(const LevelRecord& record) {
    if (boss) boss->since = record.clock;
    BaseLevel::Restore(record);
}

void SetBossActive::OnCreated() { EventCenter::AddEventListener(SET_BOSS_ACTIVE, this, &SetBossActive::Activate); }
void SetBossActive::Activate() {
    if (boss) boss->SetActive(true);
}

// --- Pendulum and gears ---

static float Pace() {
    auto* level = LevelManager::Instance()->GetLevel<Level2>();
    return level ? level->Pace() : 1;
}

void Pendulum::OnCreated() { initAngle_ = GetTransform().LocalAngle(); }

void Pendulum::OnFrame() {
    constexpr float BEAT_AT = 0.9f;
    if (std::abs(angle_) >= maxAngle) angle_ = (maxAngle - 0.1f) * direction_;  // at the maximum angle it would stand still for ever
    float share = angle_ / maxAngle;
    angle_ += engine::Time::UnscaledDelta() * Pace() * maxAngularVelocity * direction_ * std::sqrt(1 - share * share);
    if (beatIsDue_ && std::abs(angle_) >= BEAT_AT * maxAngle && angle_ * direction_ > 0) {
        beatIsDue_ = false;
        EventCenter::EventTrigger(CLOCK_PENDULUM_SWITCH);
    }
    if (std::abs(angle_) >= maxAngle) {
        beatIsDue_ = true;
        angle_ = (2 * maxAngle - std::abs(angle_)) * direction_;
        direction_ = -direction_;
    }
    GetTransform().SetLocalAngle(initAngle_ + angle_);
}

void RotateGear::OnFrame() {
    float turn = Pace() * angularVelocity * engine::Time::UnscaledDelta();
    GetTransform().SetLocalAngle(GetTransform().LocalAngle() + (clockwise ? -turn : turn));
}

}  // namespace Vantorel
