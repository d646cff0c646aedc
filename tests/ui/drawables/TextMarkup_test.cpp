#include "ui/drawables/TextMarkup.h"

#include "engine/base/Text.h"
#include "support/engine/EngineTest.h"
#include "ui/core/UIConfig.h"

using namespace Lumora;

namespace {

struct TextMarkupTest : test::EngineTest {
    TextMarkupTest() {
        config.emojiDataList.resize(2);
        config.emojiDataList[0].id = "12";
        config.emojiDataList[1].id = "9";
        config.emojiDataList[1].size = {300, 200};
        config.iconDataList.resize(2);
        config.iconDataList[0].id = "Coin";
        config.iconDataList[0].aspectRatio = 1.5f;
        config.iconDataList[1].id = "CoinBag";
        config.emojiToTextList = {{"Coin", "coins"}};
        config.defaultEmojiToText = "[?]";
        config.defaultTheme.colorInfo = {{"gold", {1, 0.75f, 0, 1}}, {"golden", {1, 1, 0, 1}}};
        config.defaultTheme.linkColor = {0, 0, 1, 1};
        UIConfig::SetConfig(&config);
    }
    ~TextMarkupTest() override { UIConfig::SetConfig(nullptr); }

    FInterpretedText Read(std::string_view source) {
        FMarkupSettings settings{config.defaultTheme, useEmojiToText, useDefaultEmojiText, true};
        return InterpretMarkup(engine::ToUtf16(source), settings);
    }
    std::string Text(std::string_view source) { return engine::ToUtf8(Read(source).text); }
    /// Returns the text that a line or a link covers.
    static std::string Covered(const FInterpretedText& read, const auto& span) {
        return engine::ToUtf8(std::u16string_view(read.text).substr(static_cast<size_t>(span.first), static_cast<size_t>(span.end - span.first)));
    }

    UIConfig config;
    bool useEmojiToText = false, useDefaultEmojiText = false;
};

TEST_F(TextMarkupTest, TagsBecomeThoseOfTheGenerator) {
    const std::pair<const char*, const char*> cases[] = {
        {"#cFF0000red#z and #bbold#n", "<color=#FF0000>red</color> and <b>bold</b>"},
        {"#b#i#F(20)x#z#Zy", "<b><i><size=20>x</size></i>y</b>"},  // tags that are still open end with the text
        {"#F( +7 )a#F(small)b", "<size=7>a<size=12>b</size></size>"},
        {"#F()#F(huge)x", "F()F(huge)x"},
        {"one#rtwo", "one\ntwo"},
        {"#goldeny#z#gold x", "<color=#FFFF00>y</color><color=#FFBF00> x</color>"},  // the longest colour name that matches counts
        {"#cFF00 #x ##1 #", "cFF00 x #1 "},
        {"<i>raw</i>", "<i>raw</i>"},
        {"#123#7", "<quad width=1>37"},  // the longest number that is the id of an emoji counts
        {"#9", "<quad width=1 size=200>"},
        {"#Icon_Coinx3 #GrayIcon_CoinBag#Icon_Gem", "<quad width=1.5>x3 <quad width=1>Icon_Gem"},
        {"", ""},
    };
    for (auto [source, expected] : cases) EXPECT_EQ(Text(source), expected) << source;
}

TEST_F(TextMarkupTest, PicturesAreNotedOrTold) {
    auto read = Read("a#GrayIcon_Coin#12");
    ASSERT_EQ(read.emoji.size(), 2u);
    EXPECT_EQ(read.emoji[0].unit, 1);
    EXPECT_TRUE(read.emoji[0].isIcon && read.emoji[0].grayed);
    EXPECT_EQ(read.emoji[1].unit, 17);
    EXPECT_EQ(read.emoji[1].id, "12");

    useEmojiToText = true;
    EXPECT_EQ(Text("#Icon_Coin#12"), "coins<quad width=1>");
    useDefaultEmojiText = true;
    EXPECT_EQ(Text("#Icon_Coin#12"), "coins[?]");
    config.defaultEmojiToText = "";
    EXPECT_EQ(Text("#Icon_Coin#12"), "coins");
}

TEST_F(TextMarkupTest, LinesKnowTheirWordsAndColours) {
    auto read = Read("#cFF0000#ua#u#ub#u#n #sc#gold d#s #m#M(Coin)e#M#m");
    ASSERT_EQ(read.lines.size(), 5u);
    EXPECT_EQ(read.lines[0].color, engine::Color(1, 0, 0, 1));
    EXPECT_FALSE(read.lines[1].color);  // the text's own colour: the red ended with the first line
    EXPECT_EQ(Covered(read, read.lines[1]), "b");
    EXPECT_EQ(Covered(read, read.lines[2]), "c<color=#FFBF00> d</color>");  // a tag that was opened within the line ends with it
    EXPECT_EQ(read.lines[3].type, ELineType::Icon);
    EXPECT_EQ(read.lines[3].data, "Coin");
    EXPECT_EQ(read.lines[4].type, ELineType::Mark);
    EXPECT_EQ(read.lines[4].color->a, config.markOpacity);
}

TEST_F(TextMarkupTest, LinksHaveAnActionAndALine) {
    auto read = Read("to #L(shop)the shop#L or #L(bag)#cFF0000the bag#L");
    ASSERT_EQ(read.links.size(), 2u);
    EXPECT_EQ(read.links[0].action, "shop");
    EXPECT_EQ(read.links[1].text, "#cFF0000the bag");
    EXPECT_EQ(Covered(read, read.links[0]), "the shop");
    EXPECT_EQ(engine::ToUtf8(read.text).find("<color=#0000FF>the shop</color>"), 3u);
    EXPECT_EQ(read.lines[0].color, engine::Color(0, 0, 1, 1));
    EXPECT_EQ(read.lines[1].color, engine::Color(1, 0, 0, 1));
}

}  // namespace
