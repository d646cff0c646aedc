// Writes durations in a short form, such as "02D 04H", in the player's language.
#pragma once

#include <initializer_list>
#include <string>

namespace Vantorel {

enum class TimeUnit { Days, Hours, Minutes, Seconds };

/// Returns a duration as text, such as "02H 05M" for hours and minutes; a rest below the last unit is dropped. `units`: sorted from the longest to
/// the shortest. Negative `seconds` count as 0.
std::string TimeText(int seconds, std::initializer_list<TimeUnit> units);

}  // namespace Vantorel
