// Adds the game's fonts, for tests that bring their own content: "display" and "text", which fall back to one another and to "zh-Hans" and
// "ja".
#pragma once

namespace test {

void AddFonts();

}  // namespace test
