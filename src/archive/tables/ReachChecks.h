// Checks during the build that players can get everything: the items that something costs, all chips and skins, all features and tasks. Rewards of
// the rookie tasks (tasks for new players) don't count, because these tasks end after some days.
#pragma once

namespace Vantorel {

/// Logs an error for each item, chip, skin, level, feature and task that some player could never get or do. Also finds some other mistakes in prices,
/// tasks and the circuit board.
void CheckReach();

}  // namespace Vantorel
