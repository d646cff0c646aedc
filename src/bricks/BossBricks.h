// Big bricks: they enter with a bang, cover several cells, and their death is a show for which the whole game slows down.
#pragma once

#include "bricks/BaseBrick.h"

namespace Vantorel {

/// The base of bosses, victory bricks and elite bricks: they drop from above, and the turn waits for their death animation.
class BigBrick : public BaseBrick {
public:
    engine::Ref<engine::Object> body;  ///< the part that shakes when the brick is hit; null: the whole brick shakes

    void Init(const BrickInfo& info) override;
    void Enter(bool isAnimated) override;
    void OnHit(HitContext& hit, float damage) override;
    void SetDamage(float value, HitContext& hit, int count) override;
    void OnDie() override;
    void AfterMove(bool endByClock) override;
    /// If a mechanism of the chapter has closed a cell of this brick, moves the brick to the nearest place with room for all of it, but never towards
    /// the player. Without such a place the brick stays, and tries again after the next move of the field.
    void GiveWay() override;
    void Restore(const BrickProgress& progress) override;
    void OnFrame() override;

    FIELDS_AND(BaseBrick, body)

protected:
    enum class DeathShow { Short, SlowMotion };
    virtual DeathShow GetDeathShow() const { return DeathShow::SlowMotion; }
    virtual void OnLanded();
    virtual engine::Routine PerformanceOnEnter(engine::Vector3 place);
    /// Called after the death animation, when the brick is already back in its pool.
    virtual void AfterDie() = 0;
    bool IsDying() const { return isDying_; }
    const BodyBrickConfig& BodyConfig() const { return ConfigAs<BodyBrickConfig>(); }
    void Flinch(float strength = 1);
    /// Returns whether `isRight(row, column)` is true for every cell that the brick would cover with its middle in this cell.
    template <class F>
    bool EveryCell(int row, int col, F&& isRight) const;
    /// Marks the field's cells under the brick as covered, or as free again.
    void Cover(bool isCovered);

private:
    engine::Routine EnterRoutine(engine::Vector3 place);
    engine::Routine DieRoutine();
    engine::Routine PerformanceOnDie();

    engine::Vector2Int reach_;  ///< how many rows and columns the brick reaches to each side of its middle cell
    engine::RoutineHandle entrance_;
    bool isDying_ = false;
};

/// The thief: the level is won when it dies, and lost when it escapes from the last row. It moves like a small brick, and covers its cells from its
/// first move on.
class VictoryBrick : public BigBrick {
public:
    void DoBeforeMove(bool endByClock) override;
    void AfterMove(bool endByClock) override;

protected:
    void OnLanded() override;
    void AfterDie() override;
};

/// An elite brick: when it dies, the player picks a buff.
class EliteBrick final : public VictoryBrick {
protected:
    DeathShow GetDeathShow() const override { return DeathShow::Short; }
    void OnLanded() override { BigBrick::OnLanded(); }
    void AfterDie() override;
};

/// A boss: one brick on many cells. It moves as a whole or not at all, and in the last row it hurts once for each cell that it covers there.
class BaseBossBrick : public BigBrick {
public:
    std::vector<engine::Vector2> outline;  ///< the polygon from which balls rebound: 3 to 8 corners around the boss's picture

    void OnCreated() override;
    void OnStep() override;
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void Release() override;
    void OnDie() override;
    bool IsEmpty(int row, int col) const override;
    void Move() override;

    FIELDS_AND(BigBrick, outline)

protected:
    void AfterDie() override;
    void OnLanded() override;
    /// Returns the cell farthest from the boss where all of it has room; the boss's own cell if there is none.
    engine::Vector2Int FarthestPlace() const;
    /// Shakes the boss, and calls `then` after `seconds`. The turn waits until then.
    void ActFor(float seconds, std::function<void()> then);

private:
    void AdjustEnterPosition();
    void BreakWhatItLandsOn();
    void SetOutline(const std::vector<engine::Vector2>& corners);

    int spawnRound_ = 0;
    bool isInIce_ = false;  ///< the boss is frozen: balls rebound from its block of ice instead of `outline`
};

/// A boss that gives some simple bricks a shield in each round.
class TreeBossBrick final : public BaseBossBrick {
public:
    void DoAction() override;
};

/// A boss that heals all bricks on the field, and jumps to another place with every move.
class CactusBossBrick final : public BaseBossBrick {
public:
    void DoAction() override;
    engine::Vector2Int GetMovePosition() const override { return FarthestPlace(); }
    void MoveTo(int row, int col) override;

private:
    engine::Routine Blink(engine::Vector3 place);
};

/// A mole as a boss: it hides in the ground, digs to another place, and summons small moles.
class DishuBossBrick final : public BaseBossBrick {
public:
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void DoAction() override;
    void Move() override;
    engine::Vector2Int GetMovePosition() const override { return FarthestPlace(); }
    void MoveTo(int row, int col) override;

protected:
    engine::Routine PerformanceOnEnter(engine::Vector3 place) override;

private:
    void SetHiding(bool isHiding);
    engine::Routine Act();
    engine::Routine Dig(engine::Vector3 place);
    bool isHiding_ = true;
};

/// A boss that closes a shutter over its lower side every other round. Balls that hit the closed shutter do no damage.
class PumpkinBossBrick final : public BaseBossBrick {
public:
    engine::Ref<engine::Object> shutter;

    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    bool IsHard(const HitContext& hit, engine::Vector2 position) const override;
    void OnHit(HitContext& hit, float damage) override;
    void DoAction() override;

    FIELDS_AND(BaseBossBrick, shutter)

protected:
    void OnShieldChange(int old, int now) override;

private:
    void SetShutter(bool isClosed);
    bool isClosed_ = false;
};

}  // namespace Vantorel
