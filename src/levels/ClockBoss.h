// The boss of the second chapter: a watch in the middle of the field, and four pieces that close around it.
//
// It is there from its entrance on. An alarm clock that is beaten pulls the pieces apart, and so does the lamp; its next turn closes them
// again, and it dies with the last one.
#pragma once

#include "bricks/ClockBossBrick.h"
#include "core/RemainEvent.h"
#include "levels/ButtonClock.h"
#include "levels/LevelRecord.h"

namespace Vantorel {

class ClockBoss final : public engine::Component {
public:
    engine::Ref<ClockBossBrick> left, right, up, down;
    engine::Ref<engine::SpriteRenderer> face;
    engine::AssetRef<engine::Sprite> asleep;
    engine::Ref<ButtonClock> clock;             ///< the hand of the clock on the wall, which it takes
    engine::Ref<engine::SpriteRenderer> light;  ///< its colour tells what comes
    int generateRow = 5, generateCol = 4;       ///< the cell of the watch

    // Its skills: one a round at most.
    int summonThreshold = 6;  ///< with fewer bricks than that it only summons,
    int summonRoundsCount = 2;  ///< every so many rounds
    int summonBricksCount = 4;
    int healingRoundsCount = 4, healingPower = 5;
    int fallRoundCount = 5;

    ClockBossRounds since;

    /// The turn waits until it stands on the field.
    RemainEvent::Hold entrance;

    float GetBossHealth() const;
    void DoBossAction();
    void OnBodyDestroy();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;
    /// Marbles do nothing to the watch itself, but they are heard.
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
    engine::Routine RotatePointer();
    void Summon();
    void Heal();
    void Fall();

    bool hasArrived_ = false;
};

}  // namespace Vantorel
