// Checks during the build that players can get everything: the items that something costs, all chips and skins, all features and tasks. This must
// also hold for a player who starts after an event has ended.
#pragma once

namespace Vantorel {

/// Logs an error for each item, chip, skin, feature and task that some player could never get or do.
void CheckReach();

}  // namespace Vantorel
