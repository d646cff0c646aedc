// `StackTrace` returns the call stack as text for error reports: one function per line, the innermost first. If a program crashes, its call stack is
// written to the console.
#pragma once

#include <string>

namespace engine {

std::string StackTrace();

}  // namespace engine
