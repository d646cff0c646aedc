// Checks the content for things that a player can never get or do: items that something costs, chips, skins, locked features and tasks. All
// of them must be possible for every player, also for one who starts after an event has ended.
#pragma once

namespace Vantorel {

/// Logs an error for each item, chip, skin, feature and task that some player could never get or do.
void CheckReach();

}  // namespace Vantorel
