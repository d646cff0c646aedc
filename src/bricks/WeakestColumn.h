// Changes a new layer of bricks so that balls can't fly to the top of the field too easily. The weakest column is the one with the fewest bricks on
// the way to it from below.
#pragma once

#include <functional>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

/// Moves bricks of the new layer to columns that balls reach past fewer than `barriers` bricks. If the weakest columns have exactly `barriers`, keeps
/// one of them free of new bricks instead. `barriers` below 0: no-op. `isSolid`: whether a cell of the field has a brick.
void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid);

}  // namespace Vantorel
