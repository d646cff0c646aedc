// Changes a new layer of bricks, so that the way of the balls to the top of the field is neither too easy nor too hard. The weakest column is the one
// that a ball can reach from below past the fewest bricks.
#pragma once

#include <functional>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

/// Changes the new layer so that balls must get past about `barriers` bricks to reach the weakest column, the one with the fewest bricks in the way.
/// If there are fewer, moves bricks of the layer to weak columns. If there are exactly `barriers`, keeps one weakest column free of new bricks. No-op
/// if `barriers` is negative. `isSolid`: returns whether a cell of the field has a brick that isn't a prop.
void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid);

}  // namespace Vantorel
