// Resets global state, such as the event registry, the tables, the player's record and the clock. Only tests do this: each begins with the state
// of a new process.
//
// Whoever owns global state registers a function that resets it:
//
//     AT_START = engine::RegisterReset([] { registry.clear(); });
#pragma once

#include <functional>

#include "engine/base/AtStart.h"

namespace engine {

/// Registers a function that `ResetStatics` calls to reset a piece of global state. Use it with `AT_START`.
bool RegisterReset(std::function<void()> reset);
/// Resets all global state to that of a new process: calls the functions of `RegisterReset`, in order of registration. For tests.
void ResetStatics();

}  // namespace engine
