// Probes: named debug values of the running game, such as the scene, the round and the state of the turn. Scripts that play the game read them.
//
//     AT_START = RegisterProbe("round", [] { return std::to_string(...); });
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/AtStart.h"

namespace engine {

/// A function that returns the current value of a probe (a named debug value) as text.
using ProbeFunction = std::function<std::string()>;

bool RegisterProbe(std::string name, ProbeFunction read);
/// Returns the current value of the probe (debug value) with this name; empty if there is none.
std::string ReadProbe(std::string_view name);
std::vector<std::string> ProbeNames();

}  // namespace engine
