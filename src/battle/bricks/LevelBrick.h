// The boss of a chapter, or a part of that boss. It is created with the chapter, and never pooled.
//
// It can take cells of the field, but isn't in `BrickManager::Bricks()`. So code that goes through that list, such as healing and counting, leaves it
// out, and code that goes from cell to cell finds it. It doesn't move down with the field.
#pragma once

#include <vector>

#include "battle/bricks/BaseBrick.h"
#include "battle/levels/LevelRecord.h"

namespace Vantorel {

class LevelBrick : public BaseBrick {
public:
    /// Initialises the boss, with its saved state if the battle is continued. `plainHp`: hit points to use if neither the level nor
    /// `GameMode::EndlessMode` sets them.
    void Begin(BrickType type, float plainHp);
    /// Gives the boss these cells (row, column) in place of those that it had, and destroys the bricks in them. The boss's object doesn't move.
    void TakeCells(std::vector<engine::Vector2Int> cells);
    void GiveBackCells() { TakeCells({}); }
    /// Returns the boss's state, to be saved with the battle. `Begin` restores it when the battle is continued.
    LevelBrickRecord Record() const;

    bool isBoss() const override { return true; }
    void OnBossActionEnter() override {}
    void OnDisabled() override { GiveBackCells(); }

private:
    std::vector<engine::Vector2Int> cells_;
};

}  // namespace Vantorel
