// The game's two fonts for tests that bring their own content: "display", which falls back to "text".
#pragma once

namespace test {

void AddFonts();

}  // namespace test
