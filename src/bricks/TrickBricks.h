// Bricks with a rule of their own: sides to be broken one by one, sides that cannot be hurt, a clock that lets the field move twice, one that
// heals itself.
#pragma once

#include <array>

#include "bricks/BaseBrick.h"

namespace Vantorel {

/// One edge of a brick. `NearestSide` returns the edge that is nearest to a point.
enum class Side { Bottom, Right, Top, Left };
Side NearestSide(const BaseBrick& brick, engine::Vector2 point, engine::Vector2 size = {1, 1});

/// A brick with four bars instead of hit points. A hit breaks the nearest bar; a wall, or a neighbour of the same kind, breaks the bar that it
/// touches. Without bars the brick dies.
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
    /// Breaks the bar on this side; returns false if it is broken already.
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

/// A clock. After three rounds it rings, which causes an extra move of the field.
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
    void TriggerEffect();  ///< lets the clock ring

    FIELDS_AND(BaseBrick, hand)

private:
    void TurnHand(int quarter, float seconds);
    void Rattle(float seconds, float degrees);
    int rounds_ = 0;
};

/// A battery. Its death takes the battle of the third chapter inside the console; if it is inside already, the battery explodes like a bomb.
class PowerBrick final : public BaseBrick {
public:
    void ChangePicture() { RefreshPicture(); }
    void OnDie() override;

protected:
    const engine::Sprite* Picture() const override;
};

}  // namespace Vantorel
