// Changes a new layer of bricks so that balls can't fly to the top too easily. The weakest column is the one that the fewest bricks bar on the way
// from below the field.
#pragma once

#include <functional>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

/// Moves bricks of the layer to columns that fewer than `barriers` bricks bar. If the weakest columns have exactly as many, one of them stays open.
/// Below 0: no-op. `isSolid`: whether a cell of the field has a brick.
void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid);

}  // namespace Vantorel
