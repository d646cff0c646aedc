#include "ui/game/GameLanguage.h"

#include <algorithm>
#include <iterator>

#include "archive/SaveUtil.h"
#include "core/Constants.h"
#include "ui/framework/core/UIConfig.h"

namespace Vantorel {

using Lumora::ELanguage;

namespace {

struct Culture {
    const char* locale;
    ELanguage language;
    const char* nativeName;
};
constexpr Culture CULTURES[] = {
    {"en", ELanguage::English, "English"},   {"fr", ELanguage::French, "Français"},      {"de", ELanguage::German, "Deutsch"},
    {"it", ELanguage::Italian, "Italiano"},  {"es", ELanguage::Spanish, "Español"},      {"pt", ELanguage::Portuguese, "Português"},
    {"ru", ELanguage::Russian, "Русский"},   {"ja", ELanguage::Japanese, "日本語"},      {"ko", ELanguage::Korean, "한국어"},
    {"zh-Hans", ELanguage::Chinese, "中文"},
};

const Culture* FindCulture(const std::string& locale) {
    const auto* found = std::ranges::find(CULTURES, locale, &Culture::locale);
    return found == std::end(CULTURES) ? nullptr : found;
}

bool Apply(const std::string& locale) {
    if (!Language::Texts().Select(locale)) return false;
    const Culture* culture = FindCulture(locale);
    Lumora::UIConfig::Instance().SetLanguage(culture ? culture->language : ELanguage::English);
    return true;
}

}  // namespace

void GameLanguage::Choose(const std::string& locale) {
    if (Apply(locale)) SaveUtil::SetString(SaveConst::keyLanguage, locale);
}

void GameLanguage::ApplySaved() {
    if (SaveUtil::HasKey(SaveConst::keyLanguage)) Apply(SaveUtil::GetString(SaveConst::keyLanguage));
}

std::string GameLanguage::NativeName(const std::string& locale) {
    const Culture* culture = FindCulture(locale);
    return culture ? culture->nativeName : locale;
}

}  // namespace Vantorel
