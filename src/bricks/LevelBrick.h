// A boss that is part of its chapter: it is made with the chapter, and never pooled.
//
// It stands in cells of the field, but not in `BrickManager::Bricks()`. So whatever goes through that list, as healing, counting and the field's
// move do, leaves it out; whatever goes from cell to cell finds it.
#pragma once

#include <vector>

#include "bricks/BaseBrick.h"
#include "levels/LevelRecord.h"

namespace Vantorel {

class LevelBrick : public BaseBrick {
public:
    /// Initialises the boss, with its saved state if the battle is continued. `plainHp`: hit points to use if neither the level nor the endless mode
    /// sets them.
    void Begin(BrickType type, float plainHp);
    /// Moves the boss to these cells (row, column), and destroys the bricks that stood there.
    void TakeCells(std::vector<engine::Vector2Int> cells);
    void GiveBackCells() { TakeCells({}); }
    /// Returns the boss's state, to be saved with the battle. `Begin` restores it when the battle is continued.
    LevelBrickRecord Record() const;

    void OnBossActionEnter() override {}
    void OnDisabled() override { GiveBackCells(); }

private:
    std::vector<engine::Vector2Int> cells_;
};

}  // namespace Vantorel
