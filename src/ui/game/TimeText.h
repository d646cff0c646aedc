// Durations in a short form, "02D 04H", in the player's language.
#pragma once

#include <initializer_list>
#include <string>

namespace Vantorel {

enum class TimeUnit { Days, Hours, Minutes, Seconds };

/// Two digits for each unit. List the units from the longest to the shortest. Negative seconds count as 0.
std::string TimeText(int seconds, std::initializer_list<TimeUnit> units);

}  // namespace Vantorel
