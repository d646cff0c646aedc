#include "archive/GameLanguage.h"

#include <regex>

#include "archive/SaveUtil.h"
#include "archive/TextChecks.h"
#include "core/Language.h"
#include "engine/system/App.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {

using Texts = engine::OrderedMap<std::string, std::string>;

struct GameLanguageTest : test::GameTest {
    static std::string Spoken() { return Language::Texts().Selected(); }
    static std::string SpokenOn(const char* device) {
        engine::App::SetLanguages({device});
        GameLanguage::Begin();
        return Spoken();
    }
};

TEST_F(GameLanguageTest, TheFirstStartSpeaksTheDevicesLanguage) {
    for (auto [device, locale] : {std::pair("de_AT", "de"), {"pt_PT", "pt"}, {"zh_TW", "en"}, {"zh_CN", "zh-Hans"}, {"xx", "en"}, {"de", "de"}})
        EXPECT_EQ(SpokenOn(device), locale) << device;

    GameLanguage::Choose("pt");
    EXPECT_EQ(SpokenOn("de_DE"), "pt") << "the player has chosen";
    SaveUtil::SetString(SaveConst::keyLanguage, "tlh");  // a language that the game does not have
    EXPECT_EQ(SpokenOn("de_DE"), "de");
}

TEST_F(GameLanguageTest, EveryTextIsTranslated) {
    const std::regex TWO_WORDS("[A-Za-z]{2,} [A-Za-z]{2,}");  // a single word, such as "OK", may be the same in another language
    for (const std::string& locale : Language::Texts().Locales()) {
        if (locale == "en") continue;
        for (const auto& [key, text] : Language::Texts().Of(locale))
            if (text == Language::Texts().Of("en").Get(key, {}))
                EXPECT_FALSE(std::regex_search(text, TWO_WORDS)) << "texts/" << locale << ".json: " << key << ": still English: " << text;
    }
}

TEST_F(GameLanguageTest, TextsAreWrittenAsInPrint) {
    // In French a space stands before a colon. It has to be one at which no line breaks, or the colon would begin the next line.
    const std::regex LOOSE(" ([:;!?]|»)|« "), STRAIGHT("['\"]");
    for (const std::string& locale : Language::Texts().Locales())
        for (const auto& [key, text] : Language::Texts().Of(locale)) {
            EXPECT_FALSE(std::regex_search(text, LOOSE)) << "texts/" << locale << ".json: " << key << ": a line may begin with a mark: " << text;
            EXPECT_FALSE(std::regex_search(text, STRAIGHT)) << "texts/" << locale << ".json: " << key << ": straight quote: " << text;
        }
}

TEST_F(GameLanguageTest, ABrokenTranslationIsNamedWithItsKey) {
    Texts texts = Language::Texts().Of("en");
    CheckTexts("en");
    texts.Remove("home_play");
    texts["home_paly"] = "Spielen";
    texts["task_LevelVictory_All"] = "Gewinne {0 Level";
    texts["task_LevelEnter_All"] = "Spiele";
    texts["story_1"] = "Gute <b>Nacht";
    texts["story_2"] = "Nacht ก";
    texts["story_3"] = "";
    Language::Texts().AddLocale("de", texts);
    for (const char* mistake :
         {"home_play: this text of en.json is missing", "home_paly: unknown key",
          "task_LevelVictory_All: expected the gaps and tags of en.json [{0}], found [{0 Level]", "task_LevelEnter_All: expected",
          "story_1: expected", "story_2: the game's fonts lack the characters \"ก\"", "story_3: the text is empty"})
        ExpectLog(std::string("texts/de.json: ") + mistake);
    CheckTexts("de");
}

}  // namespace
