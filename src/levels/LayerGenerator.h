// Makes the layers of bricks for the modes without authored levels, by the tables of LayerTables.h.
//
// Each layer adds bricks of some kinds to the level's budget. Bricks that it doesn't place stay in the budget, but no layer places more bricks of a
// kind than it has added itself.
//
// `LevelManager` makes a new generator for each level.
#pragma once

#include <map>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

struct LayerRow;
struct BrickSlot;

class LayerGenerator {
public:
    /// Returns the bricks of a layer, with their hit points: at most one for each column. `layer`: counts in the level, from 1. `chapter`:
    /// counts in the run, from 1, and goes on when the chapters repeat.
    std::vector<BrickInfo> Generate(int layer, int chapter, bool isEndless);

    /// Returns the base value of the bricks' hit points in the layer that was made last; 1 at the start.
    int BrickHp() const { return brickHp_; }

    /// Returns the hit points of a chapter's boss in the endless mode. `chapter`: counts in the run, from 1, and goes on when the chapters repeat.
    /// `chapterOnField`: which of the three chapters it is, from 1.
    static float GetBossHp(int chapter, int chapterOnField);

private:
    const BrickSlot* Draw(const std::vector<BrickSlot>& slots, const LayerRow& row) const;
    bool IsSpent(BrickType kind, const LayerRow& row) const;

    int brickHp_ = 1;
    std::map<BrickType, int> brickTokenNum_,
        brickTokenUsed_;  ///< by kind: how many bricks the level's layers have added to its budget, and how many they have placed
    std::map<BrickType, int> rowBrickTokenUsed_;  ///< by kind: how many bricks the current layer has placed
};

}  // namespace Vantorel
