// The rules that decide which characters a text field takes.
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/Enum.h"

namespace Lumora {

enum class ECharacterValidation { None, Integer, Decimal, Alphanumeric, Regex };
ENUM_NAMES(ECharacterValidation, None, Integer, Decimal, Alphanumeric, Regex)

struct TextRules {
    ECharacterValidation validation = ECharacterValidation::None;
    /// For `Regex`: whether a character passes. Empty: all do.
    std::function<bool(char16_t)> pattern;
    /// Replaces all other rules. Gets the text, the position and the character; returns the character to take, or 0 to refuse it.
    std::function<char16_t(std::u16string_view, int, char16_t)> custom;
    bool isOn = true;  ///< off: every character passes, unless `custom` is set

    /// Where the character is inserted, and the selection. If the character is about to replace selected text, `Check` gets the text without it.
    struct Place {
        int position = 0;
        int anchor = 0, focus = 0;
    };
    /// Returns the character to take, or 0 to refuse it.
    char16_t Check(std::u16string_view text, Place place, char16_t character) const;

    /// True if there are rules that texts set by code have to follow, too.
    bool ChecksWholeTexts() const { return custom || validation != ECharacterValidation::None; }
};

inline bool IsHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
inline bool IsLowSurrogate(char16_t unit) { return unit >= 0xDC00 && unit < 0xE000; }
inline bool IsSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xE000; }

}  // namespace Lumora
