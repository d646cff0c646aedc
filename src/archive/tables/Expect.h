// Helper for checks of content: `Expect(condition, problem)` logs the problem as an error if the condition is false.
#pragma once

#include "engine/base/Log.h"

namespace Vantorel {

template <class... Args>
void Expect(bool isGood, fmt::format_string<Args...> problem, Args&&... args) {
    if (!isGood) engine::LogError(problem, std::forward<Args>(args)...);
}

}  // namespace Vantorel
