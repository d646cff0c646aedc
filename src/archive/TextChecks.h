// Whether a translation is whole: it has the texts of the English one and no other, keeps their gaps and tags, and is written in letters that
// the game's fonts have. The build ends with file and key where it does not.
#pragma once

#include <string>

namespace Vantorel {

/// Logs an error for each mistake.
void CheckTexts(const std::string& locale);

}  // namespace Vantorel
