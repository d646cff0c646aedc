// `StackTrace` returns the call stack as text for error reports: one function per line, the innermost first.
#pragma once

#include <string>

namespace engine {

std::string StackTrace();

}  // namespace engine
