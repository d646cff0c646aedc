// How checks of content report: one error for each thing that is wrong.
#pragma once

#include "engine/base/Log.h"

namespace Vantorel {

template <class... Args>
void Expect(bool isGood, fmt::format_string<Args...> problem, Args&&... args) {
    if (!isGood) engine::LogError(problem, std::forward<Args>(args)...);
}

}  // namespace Vantorel
