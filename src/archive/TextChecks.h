// Checks the translations during the build. A translation must have the same texts as the English one, with the same gaps and tags, and may
// only use letters that the game's fonts have.
#pragma once

#include <string>

namespace Vantorel {

/// Logs an error with file and key for each mistake in a translation.
void CheckTexts(const std::string& locale);

}  // namespace Vantorel
