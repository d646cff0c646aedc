// Bricks with a rule of their own: with sides that are broken one by one, with sides that can't be hurt, a brick that heals itself, a clock that
// makes the bricks move down once more, and the battery of chapter 3.
#pragma once

#include <array>

#include "battle/bricks/BaseBrick.h"

namespace Vantorel {

/// One side of a brick. `NearestSide` returns the side whose middle is nearest to a point.
enum class Side { Bottom, Right, Top, Left };
Side NearestSide(const BaseBrick& brick, engine::Vector2 point, engine::Vector2 size = {1, 1});

/// A brick with a bar on each of its four sides, instead of hit points. A hit breaks the bar on the side where it strikes, and does nothing if that
/// bar is broken already. A side wall of the field, or a neighbour of the same kind, breaks the bar that it touches. Without bars the brick dies, and
/// releases a star ball.
class AroundBreakBrick final : public BaseBrick {
public:
    std::vector<engine::Ref<engine::Object>> bars;  ///< the bars that protect the brick, one on each side, in the order of `Side`; hidden when broken

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void OnEntered() override { CheckShield(); }
    void MoveTo(int row, int col) override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    /// Breaks the bar on this side; returns false if it was broken already. When the last bar breaks, the brick dies.
    bool DestroyShield(Side side);
    int ShieldCount() const;

    FIELDS_AND(BaseBrick, bars)

private:
    void CheckShield();
    std::array<bool, 4> isWhole_{};
    ElementType element_ = ElementType::None;
};

/// A round brick. One or two of its four sides (bottom, right, top or left) are of steel: balls that hit it there do no damage.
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

/// A clock. After three rounds it rings, and the bricks move down once more. When it dies, the clock boss of chapter 2 opens: its four pieces move
/// apart.
class ClockBrick final : public BaseBrick {
public:
    engine::Ref<engine::Object> hand;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void DoBeforeMove(bool endByClock) override;
    void OnDie() override;
    int RoundCount() const { return rounds_; }
    bool IsReady() const { return rounds_ > RINGS_AFTER; }
    /// Whether the clock rings after the next shot, unless the player destroys or freezes it.
    bool IsAboutToRing() const { return IsReady() || (rounds_ == RINGS_AFTER && AttachedDebuff() != DebuffType::Freezing); }
    void TriggerEffect();  ///< shows the clock ringing, and restarts its count of rounds

    FIELDS_AND(BaseBrick, hand)

private:
    void TurnHand(int quarter, float seconds);
    void Rattle(float seconds, float degrees);

    static constexpr int RINGS_AFTER = 2;
    int rounds_ = 0;
};

/// A battery. When it dies in chapter 3, the battle moves inside the big game console for some seconds (see `Level3`). If the battle is there
/// already, the battery explodes like a bomb.
class PowerBrick final : public BaseBrick {
public:
    void ChangePicture() { RefreshPicture(); }
    void OnDie() override;

protected:
    const engine::Sprite* Picture() const override;
};

}  // namespace Vantorel
