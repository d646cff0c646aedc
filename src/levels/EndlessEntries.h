// The buffs of an endless run: one helps the player, one hinders him. They are drawn anew each day.
#pragma once

#include <vector>

#include "core/data/BuffTable.h"

namespace Vantorel {

/// `seed`: `GameUtil::DailySeed` of the day on which the run began.
inline std::vector<BuffData> EndlessEntries(int seed) { return BuffUtils::SelectLevelEntry(seed, 1, 1); }

}  // namespace Vantorel
