// Adds the game's fonts for tests whose content has none: "display" and "text". If one of them lacks a letter, the other one has it, or the fonts for
// Greek and Cyrillic, Chinese and Japanese.
#pragma once

namespace test {

void AddFonts();

}  // namespace test
