// Checks of content files, which the content checker runs. Each layer registers the checks of its own files.
//
// A check loads files and logs an error for each mistake; the checker counts the errors. ContentCheck.cpp itself registers two checks, which load all
// scenes, and all assets of types that have a folder of their own.
#pragma once

#include <functional>
#include <string>

#include "engine/base/AtStart.h"

namespace engine {

class Object;

/// When a content check runs. `Last` is for checks that use what the other checks have loaded.
enum class CheckTime { Any, Last };
bool RegisterContentCheck(std::string name, std::function<void()> check, CheckTime time = CheckTime::Any);
void RunContentChecks(std::string_view only = {});  ///< runs all checks, or only the one with this name

/// Calls `visit` for every template that can be read, with its tree of objects and the name of its file. Use it in checks.
void ForEachTemplate(const std::function<void(const Object& tree, const std::string& file)>& visit);

}  // namespace engine
