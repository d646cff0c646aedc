// State that lives as long as the process: the event registry, the tables, the player's record, the clock.
//
// The game never resets it. Tests do, between one another, so each owner registers how it becomes new again:
//
//     AT_START = engine::RegisterReset([] { registry.clear(); });
#pragma once

#include <functional>

#include "engine/base/AtStart.h"

namespace engine {

bool RegisterReset(std::function<void()> reset);
/// Runs all resets in order of registration. For tests.
void ResetStatics();

}  // namespace engine
