// Bricks that give the player something: balls, coins, a star ball, a buff; and the gate, which changes the balls that pass it.
#pragma once

#include "bricks/BaseBrick.h"

namespace Vantorel {

class BaseBall;

/// The gate: it multiplies or removes balls that pass it, or gives them its element. Its hit points are the rounds that it stays.
class AddAbilityBrick final : public BaseBrick {
public:
    engine::Ref<engine::Object> effectRoot;
    engine::Ref<engine::Object> operation;         ///< sign and number; keeps its size on a wide gate
    engine::Ref<engine::SpriteRenderer> sign;      ///< a sprite, as the font has no signs for "times" and "divided by"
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

    BallChangeType change_ = BallChangeType::None;  ///< in this round; gates with a random operation draw a new one in each round
    int number_ = 0;
    int usedCnt_ = 0;  ///< balls that it has acted on in this round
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

/// Falls from the sky. When a ball hits it, it becomes a star ball of its element; after `ROUNDS` rounds it vanishes.
class StarBrick final : public BaseBrick {
public:
    static constexpr int ROUNDS = 2;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void OnDie() override;
    void OnRoundEnd();
    bool IsOver() const { return rounds_ >= ROUNDS; }
    void TriggerEffect();  ///< lets it vanish

private:
    int rounds_ = 0;
    ElementType element_ = ElementType::None;
};

/// Grants a buff to pick: at once, or after the shot if one is running.
class SurpriseBrick final : public BaseBrick {
public:
    void Enter(bool isAnimated) override;
    void OnDie() override;
};

}  // namespace Vantorel
