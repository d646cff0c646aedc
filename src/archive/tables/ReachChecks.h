// Checks the content for things that a player can never get or do: items that something costs, chips, skins, locked features and tasks. All
// of them must be possible for every player, also for one who starts after an event has ended.
#pragma once

namespace Vantorel {

/// Logs an error for each thing that cannot be reached.
void CheckReach();

}  // namespace Vantorel
