// The function calls that led to the current one, the innermost first, one per line. For error reports.
#pragma once

#include <string>

namespace engine {

std::string StackTrace();

}  // namespace engine
