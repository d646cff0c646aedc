// What the last row of the field does to the player: toys that stand there hurt when the field moves, a thief gets away, and a warning tells of
// both.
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

    /// The field is about to move.
    void Strike();
    /// Sets the level's warning.
    void Warn();

private:
    /// The brick that hurts from a column; null when none does.
    BaseBrick* Striker(int col) const;
    /// Somebody does. A thief there ends the battle.
    bool IsDangerous();
    engine::Routine GetAway(engine::Ref<BaseBrick> thief, RemainEvent::Hold hold);
    void Hurt(int count);
    static engine::Routine Flash(RemainEvent::Hold hold);

    BrickManager& field_;
    engine::RoutineHandle escape_;
};

}  // namespace Vantorel
