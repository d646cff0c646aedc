// Bricks that give the player something: balls, coins, a star ball, a buff; and the gate, which changes the balls that pass it.
#pragma once

#include "battle/bricks/BaseBrick.h"

namespace Vantorel {

class BaseBall;

/// A gate. When balls pass it, it adds or removes balls, or gives them its element. Its hit points are the number of rounds for which it stays. All
/// gates with an element vanish earlier when they have together given it to enough balls.
class AddAbilityBrick final : public BaseBrick {
public:
    engine::Ref<engine::Object> effectRoot;
    engine::Ref<engine::Object> operation;  ///< parent of `sign` and `numberText`: keeps their size when the gate is wide
    engine::Ref<engine::SpriteRenderer> sign;  ///< the operation's sign: a sprite, as the font has no signs for "times" and "divided by"
    engine::Ref<engine::TextRenderer> numberText;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnEntered() override;
    void DoBeforeMove(bool endByClock) override;
    void Release() override;
    void TriggerByBall(BaseBall& ball);

    BallChangeType Change() const { return change_; }
    int Number() const { return number_; }

    FIELDS_AND(BaseBrick, effectRoot, operation, sign, numberText)

private:
    void ChooseOperation();
    void ShowOperation();
    void ChangeBall(BaseBall& ball);
    void CloneBall(BaseBall& ball, int count, bool areFull);
    void GiveElement(BaseBall& ball);
    void PlayHitEffect(engine::Vector2 position) const;

    /// How the gate changes the number of balls in this round, for example by adding some. `None`: it gives the balls its element instead. A gate
    /// with a random operation picks a new one in each round.
    BallChangeType change_ = BallChangeType::None;
    int number_ = 0;
    /// Number of balls that have passed the gate in this round. A gate with an element counts only the balls that got its element.
    int usedCnt_ = 0;
    EffectBinder effect_;
};

class AddBallBrick final : public BaseBrick {
public:
    void OnDie() override;
};

class BonusBrick final : public BaseBrick {
public:
    void OnDie() override;
};

/// A star that falls onto the field. A ball that hits it releases a star ball, which passes through bricks. After `ROUNDS` rounds the star vanishes.
class StarBrick final : public BaseBrick {
public:
    static constexpr int ROUNDS = 2;

    engine::Ref<engine::SpriteRenderer> sign;  ///< shows the element of the star

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void OnDie() override;
    void OnRoundEnd();
    bool IsOver() const { return rounds_ >= ROUNDS; }
    void TriggerEffect();  ///< lets the star shrink and vanish; called after `ROUNDS` rounds

    FIELDS_AND(BaseBrick, sign)

private:
    int rounds_ = 0;
    ElementType element_ = ElementType::None;
};

/// A brick that lets the player pick a buff when it is destroyed. The choice opens when the shot is over and the field is quiet.
class SurpriseBrick final : public BaseBrick {
public:
    void Enter(bool isAnimated) override;
    void OnDie() override;
};

}  // namespace Vantorel
