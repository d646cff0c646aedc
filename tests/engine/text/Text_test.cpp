#include "engine/text/TextRenderer.h"

#include <fstream>
#include <sstream>

#include "engine/scene/Assets.h"
#include "engine/system/Files.h"
#include "engine/text/FloatingNumber.h"
#include "support/GraphicsTest.h"

using namespace engine;

namespace {

std::string ReadAll(const char* path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream content;
    content << file.rdbuf();
    return content.str();
}

struct TextTest : test::GraphicsTest {
    TextTest() : GraphicsTest({600, 300}, 100) {
        SetFileText(FileRoot::Content, "fonts/jua.ttf", ReadAll("/usr/share/fonts/truetype/woowa-bm/BMJUA_ttf.ttf"));
        SetFileText(FileRoot::Content, "fonts/quick.ttf", ReadAll("/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"));
        SetFileText(FileRoot::Content, "fonts/text.json", R"({ "file": "fonts/quick.ttf" })");
        SetFileText(FileRoot::Content, "fonts/display.json", R"({ "file": "fonts/jua.ttf", "fallbacks": ["text"] })");
        style.font = Load<Font>("display");
    }
    TextStyle style;
};

TEST_F(TextTest, LinesWrapAndAnchor) {
    style.anchor = TextAnchor::UpperRight;
    style.wraps = true;
    TextLayout wide = TextLayout::Make("one two three", style, {1000, 500});
    EXPECT_EQ(wide.lines.size(), 1u);
    EXPECT_NEAR(wide.characters.back().pen.x + wide.characters.back().advance, 1000, 0.01f);
    TextLayout narrow = TextLayout::Make("one two three", style, {wide.size.x * 0.7f, 500});
    ASSERT_EQ(narrow.lines.size(), 2u);
    EXPECT_EQ(narrow.characters[narrow.lines[1].first].character, U't');
    EXPECT_EQ(TextLayout::Make("a\n\nb", style, {100, 100}).lines.size(), 3u);
    EXPECT_EQ(TextLayout::Make("", style, {100, 100}).lines.size(), 1u);

    TextLayout colored = TextLayout::Make("a<color=#FF0000>b</color>c<b>", style, {100, 100});
    ASSERT_EQ(colored.characters.size(), 6u);
    EXPECT_EQ(colored.characters[1].color, Color(1, 0, 0, 1));
    EXPECT_EQ(colored.characters[2].color, Color());
}

TEST_F(TextTest, WhatAFontLeavesBlankComesFromTheNext) {
    Font& display = *style.font;
    for (char32_t character : {U'a', U'\u221E'}) EXPECT_GT(display.GetGlyph(character, 40).size.x, 0);  // the first font lists an empty infinity
    EXPECT_EQ(display.GetGlyph(U' ', 40).size.x, 0);
    EXPECT_GT(display.GetGlyph(U' ', 40).advance, 0);
}

TEST_F(TextTest, WorldTextAndFloatingNumbersShow) {
    auto& text = MakeObject("t").Add<TextRenderer>();
    text.style = style;
    text.style.size = 126;
    text.style.edge = 0.2f;
    text.SetText("128");
    Image shot = Shot();
    int white = 0, ink = 0;
    for (size_t i = 0; i < shot.pixels.size(); i += 4) {
        white += shot.pixels[i] > 250;
        ink += shot.pixels[i] < 40 && shot.pixels[i + 2] > 60;
    }
    EXPECT_GT(white, 1500);
    EXPECT_GT(ink, 1500);
    Destroy(&text.GetObject());

    auto looks = ParseTemplate(R"({ "components": { "FloatingNumber": { "seconds": 0.2 }, "TextRenderer": { "style": { "font": "display" } } } })", "t");
    FloatingNumber::Prewarm(*looks, 1);
    Ref<FloatingNumber> number = &FloatingNumber::Spawn(*looks, "5", {0, 0});
    EXPECT_TRUE(number->GetObject().IsActive());
    Run(0.3f);
    EXPECT_FALSE(number->GetObject().IsActive());
    EXPECT_EQ(&FloatingNumber::Spawn(*looks, "6", {0, 0}), number.Get());
    EndEngine();
}

}  // namespace
