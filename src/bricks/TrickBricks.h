// Bricks with a rule of their own: with sides that are broken one by one, with sides that can't be hurt, a brick that heals itself, a clock that
// causes an extra move of the field, and the battery of chapter 3.
#pragma once

#include <array>

#include "bricks/BaseBrick.h"

namespace Vantorel {

/// One side of a brick. `NearestSide` returns the side whose middle is nearest to a point.
enum class Side { Bottom, Right, Top, Left };
Side NearestSide(const BaseBrick& brick, engine::Vector2 point, engine::Vector2 size = {1, 1});

/// A brick with four bars instead of hit points. A hit breaks the nearest bar. A side wall of the field, or a neighbour of the same kind, breaks the
/// bar that it touches. Without bars the brick dies, and releases a star ball.
class AroundBreakBrick final : public BaseBrick {
public:
    std::vector<engine::Ref<engine::Object>> bars;  ///< the four bars, in the order of `Side`

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnEntered() override { CheckShield(); }
    void MoveTo(int row, int col) override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    /// Destroys the shield (a bar) on this side; returns false if it is already broken. Without its last bar the brick dies.
    bool DestroyShield(Side side);
    int ShieldCount() const;

    FIELDS_AND(BaseBrick, bars)

private:
    void CheckShield();
    std::array<bool, 4> isWhole_{};
    ElementType element_ = ElementType::None;
};

/// A disc with one or two sides of steel. Balls that hit the steel do no damage.
class DialBrick final : public BaseBrick {
public:
    engine::Ref<engine::SpriteRenderer> steel;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;

    FIELDS_AND(BaseBrick, steel)

private:
    void ShowSteel();
    std::array<bool, 4> isHard_{};
};

class CactusBrick final : public BaseBrick {
public:
    void DoAction() override;
};

/// A clock. After three rounds it rings, which causes an extra move of the field. When it dies, the pieces of the clock boss are pulled apart.
class ClockBrick final : public BaseBrick {
public:
    engine::Ref<engine::Object> hand;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void DoBeforeMove(bool endByClock) override;
    void OnDie() override;
    int RoundCount() const { return rounds_; }
    bool IsReady() const { return rounds_ > 2; }
    void TriggerEffect();  ///< lets the clock ring, and restarts its count of rounds

    FIELDS_AND(BaseBrick, hand)

private:
    void TurnHand(int quarter, float seconds);
    void Rattle(float seconds, float degrees);
    int rounds_ = 0;
};

/// A battery. When it dies in chapter 3, the battle goes inside the console for some seconds. If it is inside already, the battery explodes like a
/// bomb.
class PowerBrick final : public BaseBrick {
public:
    void ChangePicture() { RefreshPicture(); }
    void OnDie() override;

protected:
    const engine::Sprite* Picture() const override;
};

}  // namespace Vantorel
