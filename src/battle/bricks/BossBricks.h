// Big bricks: bosses, the victory brick and elite bricks. They can cover several cells, and the turn waits for their entrance and their death
// animation. The boss of a chapter, such as the big game console of chapter 3, is no big brick: see `LevelBrick`.
#pragma once

#include "battle/bricks/BaseBrick.h"

namespace Vantorel {

/// The base of bosses, victory bricks and elite bricks: it plays their entrance and their death animation, and knows which cells they cover.
class BigBrick : public BaseBrick {
public:
    engine::Ref<engine::Object> body;  ///< the part that shakes when the brick is hit; null: the whole brick shakes

    void Init(const BrickInfo& info) override;
    void Enter(bool isAnimated) override;
    void OnHit(HitContext& hit, float damage) override;
    void OnDie() override;
    void AfterMove(bool endByClock) override;
    /// Moves the brick to the nearest free place if one of its cells has been closed, for example by a portal. The brick never moves towards the
    /// player.
    void GiveWay() override;
    void Restore(const BrickProgress& progress) override;
    void OnFrame() override;

    FIELDS_AND(BaseBrick, body)

protected:
    virtual void OnLanded();
    virtual engine::Routine PerformanceOnEnter(engine::Vector3 place);
    /// Shows the brick's death. When the routine ends, the brick leaves the field, and `AfterDie` is called.
    virtual engine::Routine PerformanceOnDie();
    /// Returns whether the player wins the battle by killing this brick now. The last hit counts, not the end of the death animation: the victory
    /// must not get lost if the player leaves or closes the game meanwhile.
    virtual bool WinsBattle() const { return false; }
    /// Does what else the brick's death causes. Called after the death animation, when the brick is already back in its pool.
    virtual void AfterDie() = 0;
    const BodyBrickConfig& BodyConfig() const { return ConfigAs<BodyBrickConfig>(); }
    void Flinch(float strength = 1);
    /// Calls `isRight(row, column)` for each cell that the brick would cover if it stood at (`row`, `col`). Stops at the first call that returns
    /// false. Returns whether all calls returned true.
    template <class F>
    bool EveryCell(int row, int col, F&& isRight) const;
    /// Marks the cells on which the brick stands as covered by it, or as free again.
    void Cover(bool isCovered);
    void SetCell(int row, int col) override;

private:
    engine::Routine EnterRoutine(engine::Vector3 place);
    engine::Routine DieRoutine();

    engine::Vector2Int reach_;  ///< number of rows (x) and columns (y) that the brick covers on each side of its middle cell
    engine::RoutineHandle entrance_;
};

/// The victory brick, a thief. The player wins the level by killing it, and is defeated soon after it reaches the last row, unless it is frozen.
class VictoryBrick : public BigBrick {
public:
    void DoBeforeMove(bool endByClock) override;
    void AfterMove(bool endByClock) override;

protected:
    void OnLanded() override;
    bool WinsBattle() const override { return true; }
    void AfterDie() override;
};

/// An elite brick: when it dies, the player picks a buff.
class EliteBrick final : public VictoryBrick {
protected:
    void OnLanded() override { BigBrick::OnLanded(); }
    engine::Routine PerformanceOnDie() override;
    bool WinsBattle() const override { return false; }
    void AfterDie() override;
};

/// A boss: one brick that covers many cells. It moves only if there is room for all of it. In the last row it hurts the player once for each column
/// that it covers.
class BaseBossBrick : public BigBrick {
public:
    std::vector<engine::Vector2> outline;  ///< polygon of 3 to 8 corners around the boss's sprite, from which balls rebound unless the boss is frozen

    bool isBoss() const override { return true; }
    void OnCreated() override;
    void OnStep() override;
    void Init(const BrickInfo& info) override;
    void Save(BrickProgress& progress) const override;
    void Restore(const BrickProgress& progress) override;
    void Enter(bool isAnimated) override;
    void OnDie() override;
    bool IsEmpty(int row, int col) const override;
    void Move() override;

    FIELDS_AND(BigBrick, outline)

protected:
    bool WinsBattle() const override;
    void AfterDie() override;
    void OnLanded() override;
    /// Returns a cell to which the boss can move, as far away as possible. If there is none, returns the cell where the boss is.
    engine::Vector2Int FarthestPlace() const;
    /// Shakes the boss to show that it acts, and calls `then` after `seconds`, unless the boss has left the field by then. The turn waits meanwhile.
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

/// A boss that heals all bricks in each round, and jumps to another place whenever the field moves.
class CactusBossBrick final : public BaseBossBrick {
public:
    void DoAction() override;
    engine::Vector2Int GetMovePosition() const override { return FarthestPlace(); }
    void MoveTo(int row, int col) override;

private:
    engine::Routine Blink(engine::Vector3 place);
};

/// A mole as a boss. It summons small moles in each round. Every other round it hides in the ground and digs to another place.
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

/// A boss that closes a shutter over its lower side every other round. Balls that hit the closed shutter do no damage. When the shutter closes, the
/// whole boss also gets a shield.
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
