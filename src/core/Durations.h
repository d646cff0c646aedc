// Lengths of time, in the seconds of the trusted clock.
#pragma once

namespace Vantorel {

inline constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

}  // namespace Vantorel
