// Resets global state, such as the tables and the player record. Only test programs do this, so that each test begins like a new process.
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
/// Calls all functions that were passed to `RegisterReset`. Global state is then as in a new process. For tests.
void ResetStatics();

}  // namespace engine
