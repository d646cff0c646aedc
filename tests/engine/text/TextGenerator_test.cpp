#include "engine/text/TextGenerator.h"

#include "engine/base/Text.h"
#include "engine/scene/Assets.h"
#include "engine/text/GlyphsAhead.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Fonts.h"

using namespace engine;

namespace {

struct TextGeneratorTest : test::EngineTest {
    TextGeneratorTest() {
        test::AddFonts();
        settings.font = Load<Font>("display");
        settings.fontSize = 40;
        settings.extents = {10000, 10000};
        settings.pivot = {0, 0};
    }

    const TextGenerator& Generate(std::u16string_view text) {
        generator.Generate(text, settings);
        return generator;
    }
    float Width(std::u16string_view text) { return TextGenerator::PreferredWidth(text, settings); }
    const TextCharacter& At(int unit) { return generator.Characters().at(static_cast<size_t>(unit)); }
    size_t Lines(std::u16string_view text) { return Generate(text).Lines().size(); }

    TextSettings settings;
    TextGenerator generator;
};

TEST_F(TextGeneratorTest, ATextFitsTheRectangleThatItAskedFor) {
    const std::u16string words[] = {u"Good night", u"To VAT, AV", u"<size=31>x</size>3 fine", u"<quad width=1.3> 250", u"\u00E9t\u00E9 \u221E!"};
    for (int i = 0; i < 50; ++i) {
        std::u16string text = words[i % 5] + ToUtf16(std::to_string(i * i * 37));
        settings.scale = 0.35f + static_cast<float>(i) * 0.054f;
        settings.fontSize = 13 + i;
        settings.extents = {Width(text) / settings.scale, 0};
        settings.extents.y = TextGenerator::PreferredHeight(text, settings) / settings.scale;
        Generate(text);
        EXPECT_EQ(generator.Lines().size(), 1u) << ToUtf8(text) << " at " << settings.scale;
        EXPECT_EQ(generator.VisibleCount(), static_cast<int>(text.size()));
    }
}

TEST_F(TextGeneratorTest, HalfOfTheScreenShowsTheSameGlyphsHalfAsLarge) {
    settings.edge = 0.2f;
    const std::vector<TextQuad> faces = Generate(u"Ag").Quads(), edges = generator.Edges();
    settings.scale = 0.5f;
    Generate(u"Ag");
    for (size_t i : {0, 1})
        for (const auto& [full, half] : {std::pair(faces[i], generator.Quads()[i]), std::pair(edges[i], generator.Edges()[i])}) {
            EXPECT_EQ(half.uvs[1], full.uvs[1]);
            EXPECT_EQ((half.places[1] - half.places[3]) * 2, full.places[1] - full.places[3]);
        }
}

TEST_F(TextGeneratorTest, MeasuringDrawsNoGlyph) {
    settings.extents = {200, 100};
    for (int i = 0; i < 1000; ++i) {
        std::u16string text = ToUtf16("some number " + std::to_string(i));
        EXPECT_GT(Width(text), 0);
        EXPECT_GE(TextGenerator::PreferredHeight(text, settings), 40);
    }
    EXPECT_EQ(Font::GlyphCount(), 0);
    settings.bestFit = true;
    settings.maxSize = 200;
    Generate(u"ab");
    EXPECT_EQ(Font::GlyphCount(), 2);  // only glyphs of the size that is shown
}

TEST_F(TextGeneratorTest, DigitsCanBeDrawnBeforeTextsNeedThem) {
    settings.edge = 0.2f;
    for (int size : {20, 40}) settings.fontSize = size, Generate(u"a");
    DrawInAllLooks(U"12");
    int before = Font::GlyphCount();
    for (int size : {20, 40}) settings.fontSize = size, Generate(u"a12");
    EXPECT_EQ(Font::GlyphCount(), before);
}

TEST_F(TextGeneratorTest, TheEndOfATextHasAPlace) {
    settings.extents.x = 300;
    settings.anchor = TextAnchor::UpperCenter;
    EXPECT_EQ(Lines(u""), 1u);
    EXPECT_FLOAT_EQ(At(0).x, 150);
    EXPECT_GT(generator.Lines()[0].height, 40);

    EXPECT_EQ(Lines(u"a\n"), 2u);
    EXPECT_EQ(At(2).line, 1);
    EXPECT_FLOAT_EQ(At(2).x, 150);
    EXPECT_EQ(generator.Lines()[1].first, 2);

    settings.anchor = TextAnchor::UpperLeft;
    Generate(u"ab ");  // white space at the end has an advance, but doesn't count for the text's width
    EXPECT_FLOAT_EQ(At(3).x, settings.font->Advance('a', 40) + settings.font->Advance('b', 40) + settings.font->Advance(' ', 40));
    EXPECT_LE(generator.Size().x, At(2).x + 0.01f);

    ASSERT_EQ(Lines(u"wrapped words go on and on"), 2u);
    EXPECT_EQ(At(26).line, 1);
    EXPECT_FLOAT_EQ(At(26).x, At(25).x + At(25).advance);
    EXPECT_GT(At(26).advance + At(26).x, 0);
}

TEST_F(TextGeneratorTest, LinesBreakWhereReadersExpectIt) {
    settings.extents.x = Width(u"one two") + 1;
    struct {
        std::u16string text;
        std::vector<int> firsts;
    } cases[] = {
        {u"one two one", {0, 8}},
        {u"one two\u00A0one", {0, 4}},
        {u"one two   one", {0, 10}},  // white space stays at the end of its line
        {u"ab<b>cd</b>ef ab<b>cd</b>", {0, 14}},  // tags don't split words
        {u"a\n\nb", {0, 2, 3}},
        {u"\u5B57\u5B57\u5B57\u5B57\u5B57", {0, 3}},
    };
    for (auto& [text, firsts] : cases) {
        std::vector<int> found;
        for (const TextLine& line : Generate(text).Lines()) found.push_back(line.first);
        EXPECT_EQ(found, firsts) << ToUtf8(text);
    }
    // An opening bracket at the end of a line moves to the next line. A character that cannot begin a line takes the letter before it along.
    auto second = [this](const std::u16string& line, char16_t more) {
        settings.extents.x = Width(line) + 1;
        return Generate(line + more).Lines().at(1).first;
    };
    for (char16_t sign : std::u16string_view(u"「『（《“")) EXPECT_EQ(second(std::u16string(u"字字") + sign, u'字'), 2) << ToUtf8({&sign, 1});
    for (char16_t sign : std::u16string_view(u"ーっゃ・々》％。")) EXPECT_EQ(second(u"字字字", sign), 2) << ToUtf8({&sign, 1});
    EXPECT_GT(Lines(u"incomprehensibilities"), 1u);  // a word that is longer than a line breaks anywhere
    settings.horizontalOverflow = HorizontalOverflow::Overflow;
    EXPECT_EQ(Lines(u"one two one"), 1u);
}

TEST_F(TextGeneratorTest, CentredLinesAreAboutEquallyLong) {
    settings.extents.x = Width(u"one two one two") + 1;
    auto firsts = [this](TextAnchor anchor) {
        settings.anchor = anchor;
        std::vector<int> found;
        for (const TextLine& line : Generate(u"one two one two one\none two one two one two one two one\none").Lines()) found.push_back(line.first);
        return found;
    };
    EXPECT_EQ(firsts(TextAnchor::UpperLeft), (std::vector{0, 16, 20, 36, 52, 56}));
    EXPECT_EQ(firsts(TextAnchor::UpperCenter), (std::vector{0, 12, 20, 32, 44, 56}));  // balances each paragraph by itself, and adds no line
}

TEST_F(TextGeneratorTest, LinesEndWhereReadersPause) {
    struct {
        std::u16string text;
        int second;  // where the second line begins
        TextAnchor anchor = TextAnchor::UpperCenter;
    } cases[] = {
        {u"下のチップをタップしてつけよう", 6},
        {u"カベではねた直後の威力がアップ", 9},
        {u"夜にすてきなお医者の所へ行くんだ", 10},  // no line ends after "お", which belongs to the next word
        {u"今日は静か。また明日も遊ぼうね！", 6},  // a line ends rather after a sentence than after a word
        {u"Not yet, no. We all go on and on!", 13},
        {u"托维克刚刚又睡着了。让他歇会儿，好吗？", 10},
        {u"一二三四五六七八九。一二三四五", 10, TextAnchor::UpperLeft},
        {u"一二三。四五六七八九一二三四五", 12, TextAnchor::UpperLeft},  // no break after a sentence that ends early in the line
        {u"一二三四五六。一二三四五六七八九一二三四五六", 11},  // no break after a sentence if that takes one more line
    };
    settings.extents.x = 12 * 40 + 1;
    for (auto& [text, second, anchor] : cases) {
        settings.anchor = anchor;
        ASSERT_EQ(Lines(text), 2u) << ToUtf8(text);
        EXPECT_EQ(generator.Lines()[1].first, second) << ToUtf8(text);
    }
}

TEST_F(TextGeneratorTest, EvenLinesAreNoHigherThanOthers) {
    const std::u16string icon = u"<quad width=1 size=90>";
    const std::u16string text = icon + u" to " + icon + u" to to";
    settings.anchor = TextAnchor::UpperCenter;
    settings.extents.x = Width(icon + u" to " + icon + u" to") + 1;
    EXPECT_EQ(Lines(text), 2u);
    EXPECT_GT(generator.Lines()[1].first, static_cast<int>(2 * icon.size()));  // both icons on one line

    settings.lineSpacing = 1.5f;  // takes no room below the last line, which is therefore the cheapest place for an icon
    settings.extents.x = Width(icon + u" to to to") + 1;
    EXPECT_EQ(Lines(u"to to " + icon + u" to to to"), 2u);
    EXPECT_EQ(generator.Lines()[1].first, 6);
}

TEST_F(TextGeneratorTest, TagsChangeLooksAndTakeNoRoom) {
    settings.color = {1, 1, 1, 0.5f};
    settings.colorNames = std::make_shared<ColorNames>(ColorNames{{"lime", {0, 0.5f, 0, 1}}});
    Generate(u"a<color=#FF0000>b<color=lime>c</color>d</color>e<b");
    ASSERT_EQ(generator.Quads().size(), 7u);
    const std::vector<Color::Bytes> colors{{255, 255, 255, 128}, {255, 0, 0, 128}, {0, 128, 0, 128}, {255, 0, 0, 128}, {255, 255, 255, 128}};
    for (size_t i = 0; i < colors.size(); ++i) EXPECT_EQ(generator.Quads()[i].color, colors[i]) << i;
    EXPECT_EQ(generator.Quads()[1].unit, 16);
    EXPECT_FLOAT_EQ(At(5).x, At(16).x);  // an opening tag stands where the next letter does
    EXPECT_FLOAT_EQ(At(32).x, At(33).x);  // all characters of a closing tag stand at one place
    EXPECT_EQ(At(5).advance, 0);

    // If only the colour changes, the layout is used again.
    settings.color = {0, 0, 1, 1};
    Generate(u"a<color=#FF0000>b<color=lime>c</color>d</color>e<b");
    EXPECT_EQ(generator.Quads()[0].color, (Color::Bytes{0, 0, 255, 255}));
    EXPECT_EQ(generator.Quads()[1].color, (Color::Bytes{255, 0, 0, 255}));

    float plain = Width(u"ab");
    EXPECT_GT(Width(u"<size=80>ab</size>"), plain * 1.9f);
    EXPECT_GT(Width(u"<b>ab</b>"), plain);
    EXPECT_EQ(Width(u"</b>ab<i></i>"), plain);
    EXPECT_EQ(Width(u"a\u2060b\r"), plain);
    settings.isRich = false;
    EXPECT_GT(Width(u"<b>ab</b>"), plain * 2);
}

TEST_F(TextGeneratorTest, PlaceholdersKeepTheirRoom) {
    Generate(u"a<quad\u00A0width=2 size=100>b");
    ASSERT_EQ(generator.Quads().size(), 3u);
    const TextQuad& box = generator.Quads()[1];
    EXPECT_TRUE(box.IsPlaceholder());
    EXPECT_FALSE(generator.Quads()[0].IsPlaceholder());
    EXPECT_EQ(box.unit, 1);
    EXPECT_FLOAT_EQ(box.places[1].x - box.places[0].x, 200);
    EXPECT_FLOAT_EQ(box.places[0].y - box.places[3].y, 100);
    EXPECT_FLOAT_EQ(At(24).x, At(1).x + 200);
    EXPECT_GE(generator.Lines()[0].height, 100);
    EXPECT_EQ(Width(u"<quad width=1.5>"), 60);
}

TEST_F(TextGeneratorTest, TruncationTakesWholeLinesButNeverTheFirst) {
    std::u16string text = u"a\nb\nc";
    float two = TextGenerator::PreferredHeight(u"a\nb", settings);
    settings.extents.y = two;
    Generate(text);
    EXPECT_EQ(generator.Lines().size(), 2u);
    EXPECT_EQ(generator.VisibleCount(), 4);
    EXPECT_EQ(generator.Quads().size(), 2u);
    EXPECT_EQ(At(4).line, 1);
    EXPECT_EQ(At(4).advance, 0);

    settings.extents.y = 1;
    EXPECT_EQ(Lines(text), 1u);
    settings.generateOutOfBounds = true;
    EXPECT_EQ(Lines(text), 3u);
}

TEST_F(TextGeneratorTest, BestFitIsTheLargestSizeAtWhichAllFits) {
    settings.extents = {Width(u"one two"), TextGenerator::PreferredHeight(u"one two", settings)};
    settings.bestFit = true;
    settings.minSize = 10;
    settings.maxSize = 90;
    EXPECT_EQ(Generate(u"one two").FontSize(), 40);
    settings.extents.y = TextGenerator::PreferredHeight(u"one\ntwo", settings);
    EXPECT_EQ(Generate(u"one two one two").FontSize(), 40);
    EXPECT_LT(Generate(u"incomprehensible").FontSize(), 30);
    EXPECT_EQ(generator.Lines().size(), 1u);  // a larger size would break the word
    settings.extents = {5, 5};
    EXPECT_EQ(Generate(u"one two").FontSize(), 10);
}

TEST_F(TextGeneratorTest, AnchorsPlaceThePenOrTheInk) {
    settings.extents = {400, 300};
    settings.pivot = {0.5f, 0.5f};
    settings.anchor = TextAnchor::LowerRight;
    Generate(u"ab \nc");
    EXPECT_FLOAT_EQ(At(1).x + At(1).advance, 200);
    EXPECT_FLOAT_EQ(At(4).x + At(4).advance, 200);
    const TextLine& last = generator.Lines()[1];
    EXPECT_NEAR(last.top - last.height + last.leading, -150, 0.01f);

    settings.alignByGeometry = true;
    Generate(u"ab \nc");
    EXPECT_FLOAT_EQ(generator.Quads().back().places[2].x, 200);
    EXPECT_FLOAT_EQ(generator.Quads().back().places[2].y, -150);
}

}  // namespace
