// The buffs that an endless run brings by itself: one that helps the player, and one that hinders him. They change every day.
#pragma once

#include <vector>

#include "core/data/BuffTable.h"

namespace Vantorel {

/// Returns the two buffs with which an endless run begins: one for the player, and one against him. `seed`: `GameUtil::DailySeed` of the day on which
/// the run began.
inline std::vector<BuffData> EndlessEntries(int seed) { return BuffUtils::SelectLevelEntry(seed, 1, 1); }

}  // namespace Vantorel
