// The boss of the second chapter: a watch in the middle of the field, and four pieces (`ClockBossBrick`) that close around it.
//
// A dying clock brick pulls the pieces apart, and so does a time stop (`ButtonClock`). When the shot is over, the boss closes them again. It dies
// with its last piece.
#pragma once

#include "battle/bricks/ClockBossBrick.h"
#include "battle/levels/ButtonClock.h"
#include "battle/levels/LevelRecord.h"
#include "core/RemainEvent.h"

namespace Vantorel {

class ClockBoss final : public engine::Component {
public:
    engine::Ref<ClockBossBrick> left, right, up, down;
    engine::Ref<engine::SpriteRenderer> face;
    engine::AssetRef<engine::Sprite> asleep;  ///< sprite for `face` when the boss is dead
    engine::Ref<ButtonClock> clock;             ///< the hand of the wall clock; the boss takes the hand when it arrives
    engine::Ref<engine::SpriteRenderer> light;  ///< lights up before the boss uses a skill; its colour shows which one
    int generateRow = 5, generateCol = 4;       ///< the cell in which the boss stands, between its pieces

    // --- Skills: it summons bricks, heals all bricks, or moves the field once more. It uses at most one of them in a round ---
    int summonThreshold = 6;  ///< with fewer bricks than this on the field, the boss uses no other skill than to summon more
    int summonRoundsCount = 2;  ///< minimum number of rounds between two summonings while the field has fewer than `summonThreshold` bricks
    int summonBricksCount = 4;
    int healingRoundsCount = 4, healingPower = 5;
    int fallRoundCount = 5;

    ClockBossRounds since;

    /// Keeps the turn waiting until the boss has landed on the field. Set it before the boss's object becomes active.
    RemainEvent::Hold entrance;

    float GetBossHealth() const;
    void DoBossAction();
    void OnBodyDestroy();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;
    /// Only plays a sound: balls don't hurt the watch itself.
    void OnSolidContact(const engine::Contact& contact) override;

    FIELDS(left, right, up, down, face, asleep, clock, light, generateRow, generateCol, summonThreshold, summonRoundsCount, summonBricksCount,
           healingRoundsCount, healingPower, fallRoundCount)

private:
    struct Skill;
    engine::Routine Arrive();
    void SetPace();
    void TakePointer(engine::Vector2 place);
    void BodySplit();
    void BodyGather(RemainEvent* turn);
    const Skill* ChooseSkill() const;
    engine::Routine Release(const Skill& skill);
    void FadeLight(float alpha);
    engine::Routine RotatePointer();
    void Summon();
    void Heal();
    void Fall();

    bool hasArrived_ = false;
};

}  // namespace Vantorel
