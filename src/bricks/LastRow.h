// What bricks in the last row of the field do to the player: they hurt him when the field moves, a thief escapes, and a warning announces both.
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

    /// Called before the field moves: the bricks in the last row hurt the player.
    void Strike();
    /// Shows or hides the chapter's warning. Also starts the escape of a thief that has reached the last row.
    void Warn();

private:
    /// Returns the brick of the last row that hurts from this column; null if there is none.
    BaseBrick* Striker(int col) const;
    /// If a thief stands in the last row, starts its escape, which ends the battle.
    void StartEscape();
    /// Whether any brick of the last row hurts.
    bool IsDangerous() const;
    engine::Routine GetAway(engine::Ref<BaseBrick> thief, RemainEvent::Hold hold);
    void Hurt(int count);
    static engine::Routine Flash(RemainEvent::Hold hold);

    BrickManager& field_;
    engine::RoutineHandle escape_;
};

}  // namespace Vantorel
