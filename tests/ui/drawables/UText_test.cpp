#include "ui/drawables/UText.h"

#include "engine/base/Regex.h"
#include "engine/base/Text.h"
#include "engine/canvas/Canvas.h"
#include "engine/scene/Assets.h"
#include "engine/system/Screen.h"
#include "support/engine/Fonts.h"
#include "support/ui/UiTest.h"
#include "ui/core/ULoader.h"
#include "ui/core/Utils.h"
#include "ui/drawables/UDoubleSideAlign.h"
#include "ui/drawables/UEmoji.h"
#include "ui/drawables/UKerning.h"
#include "ui/drawables/UShadow.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/drawables/USurroundPath.h"

using namespace Lumora;
using engine::Rect;

namespace {

/// A loader that answers every request immediately, with a white sprite.
struct WhiteLoader final : ULoader {
    void Load(const std::type_info&, const std::string&, const std::string&, OnComplete<engine::Asset> onComplete) override {
        onComplete(true, &engine::Sprite::White());
    }
};

struct UTextTest : test::UiTest {
    UTextTest() {
        test::AddFonts();
        ULoader::SetLoader(std::make_shared<WhiteLoader>());
        Config().autoUseNonStopSpace = false;
        Config().iconDataList.resize(1);
        Config().iconDataList[0].id = "Coin";
        Config().iconDataList[0].url = "coin";
        Config().defaultTheme.colorInfo = {{"lime", {0, 0.5f, 0, 1}}};
        Config().Init();
        text = &MakeWidget<UText>(
            R"({ "rect": { "size": [400, 200] }, "components": { "UText": { "visibility": "Visible", "fontData": { "font": "text", "fontSize": 40 } } } })");
    }

    void Show(const std::string& words) {
        text->SetText(words);
        Step();
    }
    /// Returns the visible widgets of this class that the text has added, such as underlines.
    template <class T>
    std::vector<T*> Parts() {
        auto parts = text->GetObject().GetAllInChildren<T>();
        std::erase_if(parts, [&](T* part) { return part->Visibility() == EVisibility::Collapsed; });
        return parts;
    }
    static Rect PlaceOf(const UWidget& part) {
        const Rect& rect = part.GetRectTransform()->GetRect();
        engine::Vector3 position = part.LocalPosition();
        return {position.x + rect.x, position.y + rect.y, rect.width, rect.height};
    }
    const UText::FLetter& LetterOf(char16_t letter) {
        for (const UText::FLetter& found : text->Letters())
            if (text->RichText()[static_cast<size_t>(found.unit)] == letter) return found;
        throw std::out_of_range("this letter is not shown");
    }

    UText* text;
};

TEST_F(UTextTest, MarksStandOnTheirLettersWhateverComesBefore) {
    text->SetEnabledHyperlink(true);
    text->SetSizeX(300);
    std::vector<std::string> taps;
    UText::onHyperlinkClick = [&](UBaseText&, const std::string& action, const std::string& words) { taps.push_back(action + ":" + words); };
    Show("<color=lime>12</color> #Icon_Coin #L(shop)Open the shop#L");
    ASSERT_EQ(text->CachedTextGenerator().Lines().size(), 2u);
    const auto& links = text->GetAllHyperlinkInfo();
    ASSERT_EQ(links.size(), 1u);
    ASSERT_EQ(links[0].bounds.size(), 2u);
    EXPECT_NEAR(links[0].bounds[0].x, LetterOf('O').box.x, 0.01f);
    EXPECT_NEAR(links[0].bounds[1].Right(), text->Letters().back().box.Right(), 0.01f);

    auto lines = Parts<USimpleRect>();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NEAR(PlaceOf(*lines[1]).Center().x, links[0].bounds[1].Center().x, 0.01f);
    EXPECT_NEAR(PlaceOf(*lines[1]).Top(), links[0].bounds[1].y, 0.01f);

    auto icons = Parts<UEmoji>();
    ASSERT_EQ(icons.size(), 1u);
    EXPECT_GT(PlaceOf(*icons[0]).x, LetterOf('2').ink.Right());
    EXPECT_LT(PlaceOf(*icons[0]).Right(), LetterOf('O').ink.x);

    Vector2 last = links[0].bounds[1].Center();
    Tap(*text, last);
    Tap(*text, {links[0].bounds[1].Right() + 5, last.y});  // right of the last letter
    EXPECT_EQ(taps, std::vector<std::string>{"shop:Open the shop"});

    text->onlyRaycastHyperlink = true;
    EXPECT_TRUE(text->Raycast(test::PlaceOnScreen(*text, last), UWidget::UICamera()));
    EXPECT_FALSE(text->Raycast(test::PlaceOnScreen(*text, {-190, 90}), UWidget::UICamera()));
    text->SetSupportRichText(false);
    Step(2);
    EXPECT_TRUE(text->GetAllHyperlinkInfo().empty());
    EXPECT_TRUE(Parts<USimpleRect>().empty());
    UText::onHyperlinkClick = {};
}

TEST_F(UTextTest, AnIconNeverBlinks) {
    for (int price = 0; price < 5; ++price) {
        Show(price == 0 ? "#Icon_Coin" : "#Icon_Coin " + std::to_string(price * 99));
        auto icons = Parts<UEmoji>();
        ASSERT_EQ(icons.size(), 1u);
        EXPECT_EQ(icons[0]->ActualRenderOpacity(), 1);
        EXPECT_FALSE(icons[0]->CanvasRenderer()->GetMesh().IsEmpty()) << price;
    }
}

TEST_F(UTextTest, IconsAreCutInTheFrameInWhichTheyArePlaced) {
    text->GetObject().SetParent(&MakeWidget(R"({ "rect": { "size": [400, 40] }, "components": { "URectMask": {} } })").GetObject());
    for (bool isInside : {false, true, false}) {
        Show(isInside ? "#r#r#Icon_Coin" : "#Icon_Coin");
        ASSERT_EQ(Parts<UEmoji>().size(), 1u);
        EXPECT_EQ(Parts<UEmoji>()[0]->CanvasRenderer()->IsCulled(), !isInside);
    }
}

TEST_F(UTextTest, IconsAndLinesComeAndGoWithTheLetters) {
    Show("#Icon_Coin #uwords#u");
    for (bool isOn : {false, true}) {
        text->SetEnabled(isOn);
        Step();
        EXPECT_EQ(Parts<UEmoji>().size(), isOn ? 1u : 0u);
        EXPECT_EQ(Parts<USimpleRect>().size(), isOn ? 1u : 0u);
    }
}

TEST_F(UTextTest, ASpanWithoutALetterHasNoLine) {
    Show("#u<b></b>#u and #uwords#u");
    EXPECT_EQ(Parts<USimpleRect>().size(), 1u);
}

TEST_F(UTextTest, AStruckPriceIsStruckBesideAndBelowLargerLetters) {
    text->SetSize({400, 300});
    for (const char* words : {"#s99#s <size=90>49</size>", "<size=90>Offer</size>#r#s99#s"}) {
        Show(words);
        ASSERT_EQ(Parts<USimpleRect>().size(), 1u);
        const Rect line = PlaceOf(*Parts<USimpleRect>()[0]), price = LetterOf('9').ink;
        EXPECT_GT(line.y, price.y) << words;
        EXPECT_LT(line.Top(), price.Top()) << words;
    }
}

TEST_F(UTextTest, DotsAreCutAnewForAnotherWidth) {
    text->SetSupportRichText(false);
    text->SetAutoOmitText(true);
    Show("A name that is much too long for a list");
    std::u16string narrow = text->RichText();
    EXPECT_TRUE(narrow.ends_with(u"..."));
    EXPECT_EQ(text->CachedTextGenerator().Lines().size(), 1u);
    text->SetSizeX(600);
    Step();
    EXPECT_GT(text->RichText().size(), narrow.size());
    text->SetSizeX(text->GetPreferredWidth(-1));  // the preferred width is that of the whole name
    Step();
    EXPECT_TRUE(text->RichText().ends_with(u"list"));
}

TEST_F(UTextTest, TextsAreSharpOnAnyScreen) {
    Show("sharp");
    float before = text->CachedTextGenerator().Quads()[0].places[1].y;
    engine::Vector2Int screen{engine::Screen::Width(), engine::Screen::Height()};
    engine::Screen::SetSize({screen.x * 2, screen.y * 2});
    Step(2);
    const auto& quad = text->CachedTextGenerator().Quads()[0];
    EXPECT_NEAR(quad.places[1].y, before * 2, 2);
    EXPECT_NEAR(text->Letters()[0].ink.height * 2, quad.places[0].y - quad.places[3].y, 0.01f);
}

TEST_F(UTextTest, ANameHoldsNoMarkup) {
    Show("#b" + UText::Escape("#Icon_Coin<size=90>Bob##") + "#z wins");
    EXPECT_TRUE(Parts<UEmoji>().empty());
    EXPECT_EQ(text->Letters().size(), std::string("#Icon_Coin<size=90>Bob##wins").size());
}

TEST_F(UTextTest, VariablesShowTheirValues) {
    text->SetEnabledVarText(true);
    Show("{have=3}/{need=5}");
    EXPECT_EQ(engine::ToUtf8(text->RichText()), "3/5");
    text->SetTemplate("have", "4");
    EXPECT_EQ(text->Text(), "4/{need=5}");
}

TEST_F(UTextTest, TheRectangleFollowsItsWords) {
    text->SetAdaptiveWidth(true);
    text->SetMinWidth(100);
    text->SetSelfAdaptive(true);
    Show("a");
    EXPECT_EQ(text->RectSize().x, 100);
    Show("a longer one");
    EXPECT_EQ(text->RectSize().x, text->GetPreferredWidth(-1));
    EXPECT_GT(text->RectSize().x, 200);
    EXPECT_EQ(text->CachedTextGenerator().Lines().size(), 1u);
}

TEST_F(UTextTest, TheWordsFollowTheLanguageAndTheStyle) {
    int lookUps = 0;
    UBaseText::onInitTextById = [&](const std::string& id, const std::any& params) {
        ++lookUps;
        return id + (params.has_value() ? std::to_string(std::any_cast<int>(params)) : "");
    };
    text->SetTextId("coins");
    text->SetTextId("coins");
    EXPECT_EQ(lookUps, 1);
    text->SetTextIdWithParams("coins", 5);
    EXPECT_EQ(text->Text(), "coins5");
    EXPECT_EQ(static_cast<UText*>(Utils::InstantiateWidget(text, &Root()))->Text(), "coins5") << "the parameters aren't copied, but the words are";

    FTextStyle style;
    style.id = "title";
    style.dataList.resize(2);
    style.dataList[1].language = "english";
    style.dataList[1].fontSize = 68;
    Config().textStyleList = {style};
    text->SetResizeTextForBestFit(true);
    text->SetStyleName("title");
    EXPECT_EQ(text->FontSize(), 68);
    EXPECT_FALSE(text->ResizeTextForBestFit());

    text->SetDisabledLocalization(true);
    text->SetTextId("other");
    EXPECT_EQ(text->Text(), "coins5");
    text->SetDisabledLocalization(false);
    EXPECT_EQ(text->Text(), "other5");
    UBaseText::onInitTextById = nullptr;
}

TEST_F(UTextTest, AnotherThemeRecoloursTheWords) {
    Config().textThemeList.resize(1);
    Config().textThemeList[0].id = "night";
    Config().textThemeList[0].colorInfo = {{"lime", {1, 0, 0, 1}}};
    Config().Init();
    Show("#limea");
    text->SetRichTextThemeName("night");
    Step();
    EXPECT_NE(text->RichText().find(u"FF0000"), std::u16string::npos);
}

TEST_F(UTextTest, LinesBecomeColumns) {
    text->SetEnabledVertical(true);
    Show("ab\n#ucd#u");
    const UText::FLetter &a = LetterOf('a'), &b = LetterOf('b'), &c = LetterOf('c'), &d = LetterOf('d');
    EXPECT_NEAR(a.ink.Center().x, b.ink.Center().x, 0.01f);
    EXPECT_GT(a.ink.y, b.ink.Top());
    EXPECT_GT(c.ink.x, a.ink.Right());
    auto lines = Parts<USimpleRect>();
    ASSERT_EQ(lines.size(), 1u);
    Rect line = PlaceOf(*lines[0]);
    EXPECT_GT(line.x, c.ink.Right());  // the line runs along the right side of its column
    EXPECT_NEAR(line.Center().y, (c.ink.Top() + d.ink.y) / 2, 0.01f);
    // The columns begin at the upper edge, whatever the rectangle's shape.
    EXPECT_NEAR(a.ink.Top(), 100, 5);
    EXPECT_GT(a.ink.x, -200);
    EXPECT_LT(a.ink.x, -160);
    text->SetFlipVertical(true);
    Step();
    EXPECT_LT(LetterOf('c').ink.Right(), LetterOf('a').ink.x);
    EXPECT_GT(LetterOf('a').ink.x, 160);
    Show("LT");  // a pair that would stand closer side by side
    EXPECT_GT(LetterOf('L').ink.y, LetterOf('T').ink.Top());
}

TEST_F(UTextTest, ColumnsTakeTheRoomThatTheirLettersNeed) {
    text->SetEnabledVertical(true);
    text->SetAdaptiveWidth(true);
    text->SetAdaptiveHeight(true);
    text->SetSelfAdaptive(true);
    Show("abcdefgh\nij");
    const Rect& area = text->GetRectTransform()->GetRect();
    for (const UText::FLetter& letter : text->Letters()) {
        EXPECT_GE(letter.ink.y, area.y - 0.01f);
        EXPECT_LE(letter.ink.Right(), area.Right());
    }
    EXPECT_NEAR(LetterOf('h').ink.y, area.y, 0.01f);
    EXPECT_LT(area.width, 150);
    EXPECT_EQ(text->CachedTextGenerator().Lines().size(), 2u);
}

TEST_F(UTextTest, PagesFillTheirRowsAndCarryTheirColour) {
    text->SetSizeX(200);
    std::vector<std::string> pages = text->PageText("#cFF0000one\ntwo\nthree\nfour#rfive", 2, false);
    EXPECT_EQ(pages, (std::vector<std::string>{"#cFF0000one\ntwo", "#cFF0000three\nfour#", "five"}));
    pages = text->PageText("one\ntwo\nthree\nfour", {1, 2}, false, false);
    EXPECT_EQ(pages, (std::vector<std::string>{"one", "two\nthree", "four"}));
    pages = text->PageText("a word much longer than one row of a page can be", 2, true);
    EXPECT_GT(pages.size(), 2u);
    std::string all;
    for (const std::string& page : pages) all += page;
    EXPECT_EQ(std::count(all.begin(), all.end(), '\n'), static_cast<long>(pages.size() - (pages.back().find('\n') == std::string::npos)));
    std::erase(all, '\n');
    EXPECT_EQ(all, "a word much longer than one row of a page can be");
    EXPECT_EQ(text->PageText("", 1, false), std::vector<std::string>{""});
}

TEST_F(UTextTest, EveryWordStandsWholeOnAPage) {
    text->SetSize({200, 1000});
    const std::string words = "many words of #cFF0000unequal length, some extraordinarily long#n and a few short ones, fill some pages";
    for (bool wordWrap : {false, true}) {
        std::string all;
        for (const std::string& page : text->PageText(words, 2, wordWrap)) {
            Show(page);
            EXPECT_LE(text->CachedTextGenerator().Lines().size(), 2u) << page;
            all += engine::ToUtf8(text->RichText());
        }
        std::erase(all, '\n');
        Show(words);
        const std::string whole = engine::ToUtf8(text->RichText());
        auto letters = [](const std::string& source) { return engine::Regex(u"<[^>]*>").Replace(engine::ToUtf16(source), u""); };
        EXPECT_EQ(letters(all), letters(whole));
    }
}

TEST_F(UTextTest, WhatLiesOnATextHasTheSizeThatFits) {
    text->SetSize({100, 50});
    text->SetFontSize(200);
    text->SetResizeTextForBestFit(true);
    text->SetResizeTextMinSize(10);
    text->SetResizeTextMaxSize(200);
    Config().underlineIndentation = 0.1f;
    Show("#uabcde#u");
    const int size = text->ShownFontSize();
    EXPECT_LT(size, 50);
    const float left = LetterOf('a').box.x;
    ASSERT_EQ(Parts<USimpleRect>().size(), 1u);
    EXPECT_NEAR(PlaceOf(*Parts<USimpleRect>()[0]).x - left, 0.1f * static_cast<float>(size), 0.01f);
    const float before = LetterOf('b').ink.x;
    text->GetObject().Add<UKerning>().SetTracking(100);
    Step();
    EXPECT_NEAR(LetterOf('b').ink.x - before, 0.1f * static_cast<float>(size), 0.01f);
}

TEST_F(UTextTest, ShadowsGoWithTheirLettersInAnyOrder) {
    Show("abc");
    auto triangles = [&] {
        std::vector<engine::Vector3> places;
        const engine::Mesh& mesh = text->CanvasRenderer()->GetMesh();
        for (uint16_t corner : mesh.indices) places.push_back(mesh.positions[corner]);
        return places;
    };
    auto withEffects = [&](bool isShadowFirst) {
        engine::Object& object = text->GetObject();
        if (isShadowFirst) object.Add<UShadow>().SetEffectDistance({7, -7});
        object.Add<UKerning>().SetTracking(200);
        if (!isShadowFirst) object.Add<UShadow>().SetEffectDistance({7, -7});
        Step();
        auto places = triangles();
        engine::Destroy(object.Get<UShadow>());
        engine::Destroy(object.Get<UKerning>());
        Step(2);
        return places;
    };
    const auto plain = triangles(), before = withEffects(true), behind = withEffects(false);
    ASSERT_EQ(before.size(), 2 * plain.size());
    EXPECT_EQ(before, behind);
}

TEST_F(UTextTest, LettersMoveApartWithWhatLiesOnThem) {
    text->SetHorizontalOverflow(engine::HorizontalOverflow::Overflow);
    Show("\nab cd");
    auto& kerning = text->GetObject().Add<UKerning>();
    for (auto [anchor, still] :
         {std::pair(engine::TextAnchor::UpperLeft, 0), {engine::TextAnchor::UpperCenter, 2}, {engine::TextAnchor::UpperRight, 4}}) {
        kerning.SetTracking(0);
        text->SetAlignment(anchor);
        Step();
        auto plain = text->Letters();
        kerning.SetTracking(100);
        Step();
        size_t letter = 0;
        for (int place : {0, 1, 3, 4}) {  // the space is a character, too
            EXPECT_NEAR(text->Letters()[letter].ink.x - plain[letter].ink.x, 4 * (place - still), 0.01f);
            ++letter;
        }
    }
}

TEST_F(UTextTest, TallAndSmallLettersStandEvenlyOnACircle) {
    text->GetObject().Add<USurroundPath>().SetRadius(100);
    text->SetFontSize(100);
    text->SetAlignment(engine::TextAnchor::MiddleCenter);
    Show("xlxlxlx");
    const auto& places = text->CanvasRenderer()->GetMesh().positions;
    const Vector2 middle{0, text->Letters()[0].box.Center().y - 100};
    auto footOf = [&](size_t letter) { return ((places[letter * 4 + 2] + places[letter * 4 + 3]).XY() / 2 - middle).Length(); };
    for (size_t i = 1; i < 7; ++i) EXPECT_NEAR(footOf(i), footOf(0), 1.5f) << i;
}

TEST_F(UTextTest, LinesReachFromEdgeToEdge) {
    text->GetObject().Add<UDoubleSideAlign>();
    text->SetSize({400, 400});
    Show("\n#uSome words that need three lines#u in a text\nShort");
    auto& letters = text->Letters();
    std::map<int, Rect> ink;
    for (const auto& letter : letters) {
        auto [line, isNew] = ink.try_emplace(letter.line, letter.ink);
        if (!isNew) line->second.width = letter.ink.Right() - line->second.x;
    }
    ASSERT_EQ(ink.size(), 4u);
    for (int line : {1, 2}) {
        EXPECT_NEAR(ink[line].x, -200, 0.01f) << line;
        EXPECT_NEAR(ink[line].Right(), 200, 0.01f) << line;
    }
    for (int line : {3, 4}) EXPECT_LT(ink[line].Right(), 150) << line;  // ends of paragraphs
    // The underline reaches as far as its words.
    auto lines = Parts<USimpleRect>();
    ASSERT_GE(lines.size(), 2u);
    EXPECT_GT(PlaceOf(*lines[0]).Right(), 190);
}

}  // namespace
