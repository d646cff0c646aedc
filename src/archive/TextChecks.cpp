#include "archive/TextChecks.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <vector>

#include "archive/GameLanguage.h"
#include "core/Language.h"
#include "engine/base/Characters.h"
#include "engine/base/Log.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ContentCheck.h"
#include "engine/text/Font.h"
#include "ui/drawables/UBaseText.h"

namespace Vantorel {

namespace {

/// Returns the placeholders and tags of a text, which every translation has to keep: "{0}", "<b>", "#r". The number format of a placeholder, as in
/// "{0:D2}", may differ.
std::vector<std::string> SignsOf(const std::string& text) {
    std::vector<std::string> signs;
    for (size_t at = 0, end = 0; (at = text.find_first_of("{}<#", end)) != std::string::npos;) {
        char opening = text[at];
        size_t last = opening == '{' ? text.find('}', at) : opening == '<' ? text.find('>', at) : opening == '#' ? at + 1 : at;
        end = last == std::string::npos ? text.size() : last + 1;
        std::string sign = text.substr(at, end - at);
        if (size_t style = sign.find(':'); opening == '{' && style != std::string::npos && sign.back() == '}')
            sign.replace(style, std::string::npos, "}");
        signs.push_back(std::move(sign));
    }
    std::ranges::sort(signs);
    return signs;
}

bool IsWellFormed(const std::string& text) {
    const std::vector<engine::TextArgument> NUMBERS(10, 0.0);
    std::string filled;
    return engine::TryFormat(text, NUMBERS, filled);
}

/// Returns the characters of a text that one of the game's fonts cannot show, not even with its fallback fonts.
std::string MissingLetters(const std::string& text) {
    std::u16string units = engine::ToUtf16(text), missing;
    size_t length = 0;
    for (size_t at = 0; at < units.size(); at += length) {
        char32_t letter = engine::CharacterAt(units, at, length);
        bool isShown = letter == U'\n' || std::ranges::all_of(std::vector{"display", "text"},
                                                              [&](const char* font) { return engine::Load<engine::Font>(font)->Has(letter); });
        if (!isShown) missing += units.substr(at, length);
    }
    return engine::ToUtf8(missing);
}

AT_START = engine::RegisterContentCheck("texts", [] {
    for (const std::string& locale : Language::Texts().Locales()) CheckTexts(locale);
    engine::ForEachTemplate([](const engine::Object& tree, const std::string& file) {
        for (const auto* text : tree.GetAllInChildren<Lumora::UBaseText>(engine::Inactive::Included))
            if (!text->TextId().empty() && !Language::Texts().Of("en").Contains(text->TextId()))
                engine::LogError("{}: {}: {}.textId: there is no text \"{}\"", file, text->GetObject().Path(), text->Class().name, text->TextId());
    });
});

}  // namespace

void CheckTexts(const std::string& locale) {
    const std::string file = "texts/" + locale + ".json";
    if (GameLanguage::NativeName(locale) == locale)
        engine::LogError("{}: the language \"{}\" is missing in CULTURES of archive/GameLanguage.cpp", file, locale);
    const auto &english = Language::Texts().Of("en"), &texts = Language::Texts().Of(locale);
    if (texts.empty()) return engine::LogError("{}: the file is broken, or has no texts", file);
    for (const auto& [key, original] : english)
        if (!texts.Contains(key)) engine::LogError("{}: {}: this text of en.json is missing here", file, key);
    for (const auto& [key, text] : texts) {
        const std::string* original = english.Find(key);
        if (!original) {
            engine::LogError("{}: {}: unknown key: en.json has no such text", file, key);
            continue;
        }
        if (text.empty() && !original->empty()) engine::LogError("{}: {}: the text is empty", file, key);
        if (SignsOf(text) != SignsOf(*original)) {
            engine::LogError("{}: {}: expected the gaps and tags of en.json [{}], found [{}]", file, key, fmt::join(SignsOf(*original), " "),
                             fmt::join(SignsOf(text), " "));
        } else if (!IsWellFormed(text)) {
            engine::LogError("{}: {}: a gap is malformed; expected a form such as {{0}} or {{0:D2}}", file, key);
        }
        if (std::string missing = MissingLetters(text); !missing.empty())
            engine::LogError("{}: {}: the game's fonts lack the characters \"{}\"", file, key, missing);
    }
}

}  // namespace Vantorel
