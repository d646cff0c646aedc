// What the content checker runs: every layer adds the checks of its own files.
//
// A check loads files and logs an error for each thing that is wrong; the checker counts them. The engine's own check loads every
// file of every type of asset that has a folder of its own, and all scenes.
#pragma once

#include <functional>
#include <string>

#include "engine/base/AtStart.h"

namespace engine {

class Object;

/// Last: looks at what the other checks have loaded.
enum class CheckTime { Any, Last };
bool RegisterContentCheck(std::string name, std::function<void()> check, CheckTime time = CheckTime::Any);
void RunContentChecks(std::string_view only = {});  ///< one of them, by its name

/// For checks: every template that can be read, with its file.
void ForEachTemplate(const std::function<void(const Object& tree, const std::string& file)>& visit);

}  // namespace engine
