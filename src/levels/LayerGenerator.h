// Draws the layers of the modes without authored levels. Each layer grants bricks of some kinds to a budget; what is not placed stays
// in it, but no layer places more of a kind than it grants itself.
//
// It lives in the level manager and starts anew with each level.
#pragma once

#include <map>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

struct LayerRow;
struct BrickSlot;

class LayerGenerator {
public:
    /// `chapter`: counts on through all loops, from 1. At most one brick for each column, with its hit points.
    std::vector<BrickInfo> Generate(int layer, int chapter, bool isEndless);

    /// The hit-point level of the last layer, from 1.
    int BrickHp() const { return brickHp_; }

    /// Of the boss of the chapter on the field, in the endless tables. `chapter` counts on, as in `Generate`; the field's is 1 to 3.
    static float GetBossHp(int chapter, int chapterOnField);

private:
    const BrickSlot* Draw(const std::vector<BrickSlot>& slots, const LayerRow& row) const;
    bool IsSpent(BrickType kind, const LayerRow& row) const;

    int brickHp_ = 1;
    std::map<BrickType, int> brickTokenNum_, brickTokenUsed_;  ///< of the level
    std::map<BrickType, int> rowBrickTokenUsed_;               ///< of the layer
};

}  // namespace Vantorel
