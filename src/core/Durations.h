// Lengths of time in seconds.
#pragma once

namespace Vantorel {

inline constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

}  // namespace Vantorel
