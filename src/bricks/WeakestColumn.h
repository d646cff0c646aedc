// How a new layer keeps balls from flying straight up: the weakest column is the one whose way to the top is barred by the fewest bricks.
#pragma once

#include <functional>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

/// Moves bricks of the layer into columns that fewer than so many bar. When the weakest have exactly as many, one of them stays open. Below 0
/// nothing changes. `isSolid` tells of the field below the layer.
void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid);

}  // namespace Vantorel
