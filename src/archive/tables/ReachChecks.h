// What the content checker asks of the whole progression: everything that is priced, closed or listed can be had by every player, also by one
// who comes late to an event.
#pragma once

namespace Vantorel {

/// Logs an error for each thing that is out of reach.
void CheckReach();

}  // namespace Vantorel
