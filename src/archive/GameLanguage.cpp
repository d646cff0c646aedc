#include "archive/GameLanguage.h"

#include <algorithm>
#include <iterator>

#include "archive/SaveUtil.h"
#include "core/Language.h"
#include "engine/system/App.h"
#include "engine/text/Font.h"
#include "ui/core/UIConfig.h"

namespace Vantorel {

using Lumora::ELanguage;

namespace {

struct Culture {
    const char* locale;
    ELanguage language;
    const char* nativeName;
};
constexpr Culture CULTURES[] = {
    {"en", ELanguage::English, "English"},   {"fr", ELanguage::French, "Français"}, {"de", ELanguage::German, "Deutsch"},
    {"it", ELanguage::Italian, "Italiano"},  {"es", ELanguage::Spanish, "Español"}, {"pt", ELanguage::Portuguese, "Português"},
    {"ru", ELanguage::Russian, "Русский"},   {"ja", ELanguage::Japanese, "日本語"}, {"ko", ELanguage::Korean, "한국어"},
    {"zh-Hans", ELanguage::Chinese, "中文"},
};

const Culture* FindCulture(const std::string& locale) {
    const auto* found = std::ranges::find(CULTURES, locale, &Culture::locale);
    return found == std::end(CULTURES) ? nullptr : found;
}

/// Returns the game's locale for a device's language, which also names the country: "de" for "de_AT". For Chinese, the country decides
/// between the simplified and the traditional script.
std::string LocaleOf(const std::string& deviceLanguage) {
    std::string language = deviceLanguage.substr(0, deviceLanguage.find_first_of("_-"));
    if (language != "zh") return language;
    auto names = [&](const char* part) { return deviceLanguage.find(part) != std::string::npos; };
    return names("TW") || names("HK") || names("MO") || names("Hant") ? "zh-Hant" : "zh-Hans";
}

}  // namespace

void GameLanguage::Begin() {
    if (SaveUtil::HasKey(SaveConst::keyLanguage) && Speak(SaveUtil::GetString(SaveConst::keyLanguage))) return;
    const auto& spoken = engine::App::Languages();
    if (std::ranges::none_of(spoken, [](const std::string& language) { return Speak(LocaleOf(language)); })) Speak("en");
}

void GameLanguage::Choose(const std::string& locale) {
    if (Speak(locale)) SaveUtil::SetString(SaveConst::keyLanguage, locale);
}

bool GameLanguage::Speak(const std::string& locale) {
    if (!Language::Texts().Select(locale)) return false;
    engine::Font::SetLanguage(locale);
    if (Lumora::UIConfig::HasInstance()) TellInterface();
    return true;
}

void GameLanguage::TellInterface() {
    const Culture* culture = FindCulture(Language::Texts().Selected());
    Lumora::UIConfig::Instance().SetLanguage(culture ? culture->language : ELanguage::English);
}

std::string GameLanguage::NativeName(const std::string& locale) {
    const Culture* culture = FindCulture(locale);
    return culture ? culture->nativeName : locale;
}

}  // namespace Vantorel
