// Makes the rows of new bricks in the modes without authored levels, by the tables of LayerTables.h. `LevelManager` makes a new generator for each
// level.
//
// The tables limit how many bricks of some kinds a row may have.
#pragma once

#include <map>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

struct LayerRow;
struct BrickSlot;

class LayerGenerator {
public:
    /// Returns a row of new bricks, with their hit points: at most one brick for each column. `layer`: number of the row in the current chapter, from
    /// 1. `chapter`: number of the chapter in the run, from 1; it goes on counting when the three chapters come again.
    std::vector<BrickInfo> Generate(int layer, int chapter, bool isEndless);

    /// Returns the base value of the bricks' hit points in the row that was made last; 1 at the start.
    int BrickHp() const { return brickHp_; }

    /// Returns the hit points of a chapter's boss in `GameMode::EndlessMode`. `chapter`: number of the chapter in the run, from 1; it goes on
    /// counting when the three chapters come again. `chapterOnField`: which of the three chapters it is, from 1.
    static float GetBossHp(int chapter, int chapterOnField);

private:
    const BrickSlot* Draw(const std::vector<BrickSlot>& slots, const LayerRow& row) const;
    bool IsSpent(BrickType kind, const LayerRow& row) const;

    int brickHp_ = 1;
    /// By kind of brick: how many bricks the tables have allowed in the level so far, and how many have been placed.
    std::map<BrickType, int> brickTokenNum_, brickTokenUsed_;
    std::map<BrickType, int> rowBrickTokenUsed_;  ///< by kind of brick: how many the current row has
};

}  // namespace Vantorel
