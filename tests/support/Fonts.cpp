#include "support/Fonts.h"

#include <fstream>
#include <sstream>

#include "engine/system/Files.h"

namespace test {

void AddFonts() {
    using engine::FileRoot;
    using engine::SetFileText;
    auto add = [](const char* name, const char* path) {
        std::ostringstream content;
        content << std::ifstream(path, std::ios::binary).rdbuf();
        SetFileText(FileRoot::Content, name, content.str());
    };
    add("fonts/display.ttf", "/usr/share/fonts/truetype/woowa-bm/BMJUA_ttf.ttf");
    add("fonts/text.ttf", "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf");
    SetFileText(FileRoot::Content, "fonts/text.json", R"({ "file": "fonts/text.ttf" })");
    SetFileText(FileRoot::Content, "fonts/display.json", R"({ "file": "fonts/display.ttf", "fallbacks": ["text"] })");
}

}  // namespace test
