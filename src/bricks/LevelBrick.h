// A boss that belongs to its chapter: made with it, never pooled.
//
// It stands in cells, but not in the field's list. So healing, counting and the field's move pass it by, and what goes from cell to cell
// meets it.
#pragma once

#include <vector>

#include "bricks/BaseBrick.h"
#include "levels/LevelRecord.h"

namespace Vantorel {

class LevelBrick : public BaseBrick {
public:
    /// `plainHp`: where neither the level nor the endless curve says it.
    void Begin(BrickType type, float plainHp);
    /// Stands there from now on, and nowhere else; what stood there is destroyed. Cells are row and column.
    void TakeCells(std::vector<engine::Vector2Int> cells);
    void GiveBackCells() { TakeCells({}); }
    /// For a battle that is left; `Begin` goes on from it.
    LevelBrickRecord Record() const;

    void OnBossActionEnter() override {}
    void OnDisabled() override { GiveBackCells(); }

private:
    std::vector<engine::Vector2Int> cells_;
};

}  // namespace Vantorel
