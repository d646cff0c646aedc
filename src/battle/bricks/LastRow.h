// What bricks in the last row of the field do to the player: they hurt him when the field moves, and a thief (`VictoryBrick`) defeats him. A warning
// announces both.
#pragma once

#include "core/RemainEvent.h"
#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class BaseBrick;
class BrickManager;

class LastRow {
public:
    explicit LastRow(BrickManager& field) : field_(field) {}

    /// Called before the field moves: the bricks in the last row that aren't frozen hurt the player, and disappear. Bosses and thieves
    /// (`VictoryBrick`) stay. A thief also starts its escape, which defeats the player.
    void Strike();
    /// Shows the chapter's warning if a brick in the last row is about to hurt the player, or if a thief (`VictoryBrick`) is about to reach that row,
    /// else hides it. Also starts the escape of a thief in the last row, which defeats the player.
    void Warn();
    /// Called after a revive: freezes the bricks in the last row for a round, in which they don't hurt the player, and removes those that can't
    /// freeze. Also calls `FreezeThieves`. Else a player who was revived could lose the battle after a single shot.
    void Freeze();
    /// Freezes the thieves (`VictoryBrick`) in the last two rows for a round: one that arrives in the last row gets away immediately.
    void FreezeThieves();

private:
    /// Returns the brick in the last row that hurts the player from column `col`; null if there is none.
    BaseBrick* Striker(int col) const;
    /// Returns whether the brick disappears when it has hurt the player. Bosses and thieves (`VictoryBrick`) stay.
    static bool LeavesAfterwards(const BaseBrick& brick);
    /// If a thief (`VictoryBrick`) is in the last row, defeats the player after a moment, unless the thief has died or is frozen by then.
    void StartEscape();
    /// Returns whether any brick in the last row is about to hurt the player.
    bool IsDangerous() const;
    /// Returns whether the next shot is the last chance to stop a thief (`VictoryBrick`).
    bool IsThiefClose() const;
    engine::Routine GetAway(engine::Ref<BaseBrick> thief, RemainEvent::Hold hold);
    void Hurt(int count);
    static engine::Routine Flash(RemainEvent::Hold hold);

    BrickManager& field_;
    engine::RoutineHandle escape_;
};

}  // namespace Vantorel
