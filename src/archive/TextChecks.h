// Checks the translations during the build. A translation must have the same texts as the English one, with the same placeholders ("{0}") and tags,
// and may only use characters that the game's fonts have.
#pragma once

#include <string>

namespace Vantorel {

/// Logs an error with file and text key for each mistake in the translation `locale`, such as "de".
void CheckTexts(const std::string& locale);

}  // namespace Vantorel
