#include "engine/text/TextRenderer.h"

#include <algorithm>
#include <cstdlib>

#include "engine/scene/Assets.h"
#include "engine/system/Files.h"
#include "engine/text/FloatingNumber.h"
#include "support/engine/Fonts.h"
#include "support/engine/GraphicsTest.h"

using namespace engine;

namespace {

struct TextTest : test::GraphicsTest {
    TextTest() : GraphicsTest({600, 300}, 100) {
        test::AddFonts();
        style.font = Load<Font>("display");
    }
    TextStyle style;
};

TEST_F(TextTest, WhatAFontLeavesBlankComesFromTheNext) {
    Font& display = *style.font;
    // The glyph of infinity is empty in the first font.
    for (char32_t character : {U'a', U'\u221E'}) EXPECT_GT(display.GetGlyph(character, 40).size.x, 0);
    EXPECT_EQ(display.GetGlyph(U' ', 40).size.x, 0);
    EXPECT_GT(display.Advance(U' ', 40), 0);
    EXPECT_EQ(display.Advance(U'\t', 40), 4 * display.Advance(U' ', 40));
    for (char32_t character : {U'a', U'\u221E', U' ', U'\u2003'}) EXPECT_TRUE(display.Has(character));
    for (char32_t character : {U'\n', U'\r', U'\u0E01'}) EXPECT_FALSE(display.Has(character));
}

TEST_F(TextTest, AnAccentStandsOnTheFontsOwnLetter) {
    auto& text = MakeObject("t").Add<TextRenderer>();
    text.style = style;
    text.style.size = 126;
    auto drawn = [&](const char* letter) {
        text.SetText(letter);
        return Shot();
    };
    const Image nothing = drawn("");
    // The font has no accented letters: each is drawn as the plain letter with an accent above it.
    for (auto [marked, plain] : {std::pair("É", "E"), {"é", "e"}, {"ö", "o"}, {"à", "a"}, {"Ñ", "N"}, {"ü", "u"}}) {
        Image with = drawn(marked), without = drawn(plain);
        int above = 0, letter = 0, different = 0;
        for (int y = 0; y < with.height; ++y) {
            bool isOfLetter = letter > 0 || !std::equal(without.At(0, y), without.At(0, y) + without.width * 4, nothing.At(0, y));
            for (int x = 0; x < with.width; ++x) {
                above += !isOfLetter && with.At(x, y)[0] != nothing.At(x, y)[0];
                letter += without.At(x, y)[0] != nothing.At(x, y)[0];
                different += isOfLetter && std::abs(with.At(x, y)[0] - without.At(x, y)[0]) > 8;
            }
        }
        EXPECT_GT(above, 50) << marked;
        EXPECT_GT(letter, 500) << plain;
        EXPECT_EQ(different, 0) << marked;
    }
}

TEST_F(TextTest, LettersOfAllFontsStandOnOneLine) {
    float line = style.font->GetGlyph(U'E', 100).offset.y;
    for (char32_t letter : {U'ß', U'Æ', U'字', U'あ', U'Ж', U'Ω'})
        EXPECT_NEAR(style.font->GetGlyph(letter, 100).offset.y, line, 12) << static_cast<int>(letter);
    AssetRef<Font> text = Load<Font>("text");
    EXPECT_NEAR(text->GetGlyph(U'한', 100).offset.y, text->GetGlyph(U'E', 100).offset.y, 5);
}

TEST_F(TextTest, RussianAndGreekLettersAreAsNarrowAsTheirNeighbours) {
    for (char32_t letter : {U'с', U'н', U'о', U'σ', U'ν'}) EXPECT_LT(style.font->Advance(letter, 100), 75) << static_cast<int>(letter);
}

TEST_F(TextTest, LettersOfEveryFontMoveTogetherWhereTheyLeaveAGap) {
    for (const char* name : {"display", "text", "greek_cyrillic"}) {
        AssetRef<Font> font = Load<Font>(name);
        EXPECT_NEAR(font->Kerning(U'T', U'o', 100), -13, 3) << name;
        EXPECT_EQ(font->Kerning(U'H', U'n', 100), 0) << name;
    }
    EXPECT_EQ(style.font->Kerning(U'T', U'é', 100), style.font->Kerning(U'T', U'e', 100));  // this font's accents are drawn separately
}

TEST_F(TextTest, TheReadersLanguageDecidesHowACharacterIsWritten) {
    Font::SetLanguage("ja");
    Glyph japanese = style.font->GetGlyph(U'直', 100);
    Font::SetLanguage("zh-Hans");
    EXPECT_NE(style.font->GetGlyph(U'直', 100).size, japanese.size);
}

TEST_F(TextTest, ChineseSignsStandAtTheLeftOfTheirSquare) {
    Font::SetLanguage("zh-Hans");
    for (char32_t sign : U"，！？：；。") {
        if (!sign) break;
        const Glyph& glyph = style.font->GetGlyph(sign, 100);
        EXPECT_LT(glyph.offset.x, 12) << static_cast<int>(sign);
        EXPECT_LT(glyph.offset.x + glyph.size.x, 55) << static_cast<int>(sign);
    }
}

TEST_F(TextTest, WhatNoFontHasIsABox) {
    const Glyph box = style.font->GetGlyph(U'□', 60);
    EXPECT_GT(box.size.x, 0);
    for (char32_t letter : {U'ก', U'\U0001F600'}) {
        EXPECT_FALSE(style.font->Has(letter));
        EXPECT_EQ(style.font->GetGlyph(letter, 60).size, box.size);
    }
    for (char32_t partOfTheLetterBefore : {U'\uFE0F', U'\u200D', U'\U0001F3FD'}) {  // an emoji of several code points is one box
        EXPECT_EQ(style.font->GetGlyph(partOfTheLetterBefore, 60).size, Vector2());
        EXPECT_EQ(style.font->Advance(partOfTheLetterBefore, 60), 0);
    }
}

TEST_F(TextTest, GlyphsOfAFixedSizeAreScaled) {
    SetFileText(FileRoot::Content, "fonts/pixel.json", R"({ "file": "fonts/text.ttf", "fixedSize": 16 })");
    AssetRef<Font> pixel = Load<Font>("pixel");
    EXPECT_EQ(pixel->FixedSize(), 16);
    Glyph small = pixel->GetGlyph(U'a', 16), large = pixel->GetGlyph(U'a', 48);
    EXPECT_EQ(large.uv, small.uv);
    EXPECT_EQ(large.size, small.size * 3);
}

TEST_F(TextTest, WhatFindsNoRoomIsToldOnce) {
    auto& text = MakeObject("t").Add<TextRenderer>();
    text.style = style;
    text.style.size = 33000;
    text.SetText("1");
    ExpectLog("\"display\" at size 33000");
    Step(3);

    // More large letters than the texture holds.
    text.style.size = 900;
    text.Refresh();
    text.SetText("ABCDEFGHIJKL");
    ExpectLog("\"display\" at size 900");
    Step(3);
    int version = Font::GlyphsVersion();
    Step(10);
    EXPECT_EQ(Font::GlyphsVersion(), version);  // the texture isn't emptied again for letters that can't fit

    text.SetText("M");
    Step(3);
    EXPECT_GT(text.TextSize().x, 0);
    EXPECT_GT(style.font->GetGlyph(U'M', 900).size.x, 0);  // another letter gets room again
}

TEST_F(TextTest, ATextLooksTheSameAfterTheTextureWasUsedAnew) {
    for (char32_t character : U"MWH") style.font->GetGlyph(character, 300);  // takes the place where the text's letters will lie later
    auto& text = MakeObject("t").Add<TextRenderer>();
    text.style = style;
    text.style.size = 70;
    text.GetTransform().SetLocalScale({1.7f, 1.7f, 1});  // so that edges fall between pixels
    text.SetText("Vil128");
    const Image before = Shot();
    for (int size = 40, version = Font::GlyphsVersion(); Font::GlyphsVersion() == version; ++size) {
        ASSERT_LT(size, 400);
        for (char32_t character = U'!'; character < 127; ++character) style.font->GetGlyph(character, size);
        Step();
    }
    Step();
    const Image after = Shot();
    int largest = 0;
    for (size_t i = 0; i < after.pixels.size(); ++i) largest = std::max(largest, std::abs(after.pixels[i] - before.pixels[i]));
    EXPECT_LE(largest, 3);  // texture coordinates are rounded differently at another place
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

    auto looks =
        ParseTemplate(R"({ "components": { "FloatingNumber": { "seconds": 0.2 }, "TextRenderer": { "style": { "font": "display" } } } })", "t");
    FloatingNumber::Prewarm(*looks, 1);
    Ref<FloatingNumber> number = &FloatingNumber::Spawn(*looks, "5", {0, 0});
    EXPECT_TRUE(number->GetObject().IsActive());
    Run(0.3f);
    EXPECT_FALSE(number->GetObject().IsActive());
    number->End();  // its user ends it, too, after it has ended by itself: it must not get into the pool twice
    EXPECT_EQ(&FloatingNumber::Spawn(*looks, "6", {0, 0}), number.Get());
    EXPECT_NE(&FloatingNumber::Spawn(*looks, "7", {0, 0}), number.Get());
    EndEngine();
}

}  // namespace
