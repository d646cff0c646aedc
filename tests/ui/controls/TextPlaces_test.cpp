#include "ui/controls/TextPlaces.h"

#include "engine/scene/Assets.h"
#include "support/engine/EngineTest.h"
#include "support/engine/Fonts.h"

using namespace engine;
using namespace Lumora;

namespace {

struct TextPlacesTest : test::EngineTest {
    TextPlacesTest() {
        test::AddFonts();
        settings.font = Load<Font>("display");
        settings.fontSize = 40;
        settings.pivot = {0, 1};
        settings.extents = {10000, 10000};
        settings.generateOutOfBounds = true;
    }
    TextPlaces Places(std::u16string newText) {
        text = std::move(newText);
        layout.Generate(text, settings);
        return TextPlaces(layout);
    }
    float Width(std::u16string_view letters) { return TextGenerator::PreferredWidth(letters, settings); }

    TextSettings settings;
    TextGenerator layout;
    std::u16string text;
    VisibleText visible;
};

TEST_F(TextPlacesTest, MovingUpAndDownKeepsTheColumn) {
    TextPlaces places = Places(u"mmmm\nmmmm\nmmmm");
    EXPECT_EQ(places.Above(14), 9) << "from the very end, too";
    EXPECT_EQ(places.Above(7), 2);
    EXPECT_EQ(places.Above(2), 0);
    EXPECT_EQ(places.Below(2), 7);
    EXPECT_EQ(places.Below(12), 14);
}

TEST_F(TextPlacesTest, APointMeansTheNearerEdgeOfALetter) {
    TextPlaces places = Places(u"mmm\nmm");
    float letter = Width(u"m"), line = places.Line(0).height;
    EXPECT_EQ(places.At({letter * 0.4f, -line / 2}), 0);
    EXPECT_EQ(places.At({letter * 0.6f, -line / 2}), 1);
    EXPECT_EQ(places.At({letter * 9, -line / 2}), 3) << "before the break";
    EXPECT_EQ(places.At({letter * 9, -line * 1.5f}), 6);
    EXPECT_EQ(places.At({letter * 9, -line * 9}), 6) << "below all lines";
    EXPECT_EQ(places.AtOrBeyond({0, -line * 1.5f}), 4);
    EXPECT_EQ(places.AtOrBeyond({0, -line * 9}), 6) << "the end, not the place below";
    EXPECT_EQ(places.AtOrBeyond({letter * 9, line}), 0);
}

TEST_F(TextPlacesTest, AFieldScrollsOnlyAsFarAsTheCaretNeeds) {
    TextPlaces places = Places(u"mmmmmmmmmm");
    float width = Width(u"m") * 4.5f;
    visible.ShowInLine(0, places, width);
    EXPECT_EQ(visible.end, 4);
    visible.ShowInLine(10, places, width);
    EXPECT_EQ(visible.start, 6);
    for (int caret : {9, 8, 7, 6}) visible.ShowInLine(caret, places, width);
    EXPECT_EQ(visible.start, 6) << "the caret is still in view";
    visible.ShowInLine(5, places, width);
    EXPECT_EQ(visible.start, 5);
    EXPECT_EQ(visible.end, 9);
}

TEST_F(TextPlacesTest, LinesScrollAsAWhole) {
    TextPlaces places = Places(u"a\nb\nc\nd\ne");
    float height = places.Line(0).height * 2.9f;
    visible.ShowInLines(0, places, text, height);
    EXPECT_EQ(text.substr(0, static_cast<size_t>(visible.end)), u"a\nb");
    visible.ShowInLines(9, places, text, height);
    EXPECT_EQ(text.substr(static_cast<size_t>(visible.start)), u"d\ne");
    visible.ShowInLines(6, places, text, height);
    EXPECT_EQ(visible.start, 6) << "line d is in view";
    visible.ShowInLines(4, places, text, height);
    EXPECT_EQ(visible.start, 4);
}

TEST_F(TextPlacesTest, AWordThatBreaksKeepsItsLastLetter) {
    settings.extents.x = Width(u"mmm") + 5;
    TextPlaces places = Places(u"mmmmmm mm");
    ASSERT_EQ(places.LineCount(), 3);
    visible.ShowInLines(0, places, text, places.Line(0).height * 1.5f);
    EXPECT_EQ(visible.end, 3);
    visible.ShowInLines(4, places, text, places.Line(0).height * 1.5f);
    EXPECT_EQ(visible.end, 6) << "without the blank that ends the line";
}

}  // namespace
