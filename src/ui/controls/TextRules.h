// The rules that decide which characters a text field accepts.
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/Enum.h"

namespace Lumora {

enum class ECharacterValidation { None, Integer, Decimal, Alphanumeric, Regex };
ENUM_NAMES(ECharacterValidation, None, Integer, Decimal, Alphanumeric, Regex)

struct TextRules {
    ECharacterValidation validation = ECharacterValidation::None;
    /// Only used with `ECharacterValidation::Regex`: returns whether a character is accepted. If it is empty, all characters are.
    std::function<bool(char16_t)> pattern;
    /// If set, replaces all other rules. Gets the text, the position of the new character, and that character. Returns the character to insert, or 0
    /// to refuse it.
    std::function<char16_t(std::u16string_view, int, char16_t)> custom;
    bool isOn = true;  ///< true: `validation` applies; false: every character is accepted. No effect if `custom` is set

    /// The position at which a character is to be inserted, and both ends of the selection. If the character replaces selected text, `Check` gets the
    /// text without that part.
    struct Place {
        int position = 0;
        int anchor = 0, focus = 0;
    };
    /// Returns the character to insert, which may differ from the typed one, or 0 to refuse it.
    char16_t Check(std::u16string_view text, Place place, char16_t character) const;

    /// True if the rules also apply to texts that code sets, not only to typed characters.
    bool ChecksWholeTexts() const { return custom || validation != ECharacterValidation::None; }
};

inline bool IsHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
inline bool IsLowSurrogate(char16_t unit) { return unit >= 0xDC00 && unit < 0xE000; }
inline bool IsSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xE000; }

}  // namespace Lumora
