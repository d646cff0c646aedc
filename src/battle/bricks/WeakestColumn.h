// Changes the row of new bricks before it enters, so that the way of the balls to the top of the field is neither too easy nor too hard: bricks move
// to other columns, or one is left out.
#pragma once

#include <functional>
#include <vector>

#include "core/data/BrickInfo.h"

namespace Vantorel {

/// Moves bricks of the new row `layer` to other columns, or removes one, so that a ball meets about `barriers` bricks on its easiest way up to the
/// top of the field. No-op if `barriers` is negative. `isSolid`: returns whether a cell of the field has a brick that isn't a prop.
void ProtectWeakestColumn(std::vector<BrickInfo>& layer, int barriers, const std::function<bool(int row, int col)>& isSolid);

}  // namespace Vantorel
