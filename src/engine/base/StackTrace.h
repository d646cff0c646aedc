// The calls that led here, innermost first, one a line: for reports of errors.
#pragma once

#include <string>

namespace engine {

std::string StackTrace();

}  // namespace engine
