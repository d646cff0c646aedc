#include "support/engine/Fonts.h"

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
    add("fonts/greek_cyrillic.ttf", "/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf");
    add("fonts/chinese.ttf", "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf");
    add("fonts/japanese.ttf", "/usr/share/fonts/truetype/rocknroll/RocknRollOne-Regular.ttf");
    SetFileText(FileRoot::Content, "fonts/display.json",
                R"({ "file": "fonts/display.ttf", "fallbacks": ["text", "greek_cyrillic", "zh-Hans", "ja"], "baseline": -0.095 })");
    SetFileText(FileRoot::Content, "fonts/text.json", R"({ "file": "fonts/text.ttf", "fallbacks": ["display", "greek_cyrillic", "zh-Hans", "ja"] })");
    SetFileText(FileRoot::Content, "fonts/greek_cyrillic.json", R"({ "file": "fonts/greek_cyrillic.ttf", "weight": 0.014 })");
    SetFileText(FileRoot::Content, "fonts/zh-Hans.json", R"({ "file": "fonts/chinese.ttf", "weight": 0.016, "left": "，！？：；" })");
    SetFileText(FileRoot::Content, "fonts/ja.json", R"({ "file": "fonts/japanese.ttf" })");
}

}  // namespace test
