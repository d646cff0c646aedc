// Which characters a text field takes.
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/Enum.h"

namespace Lumora {

enum class ECharacterValidation { None, Integer, Decimal, Alphanumeric, Regex };
ENUM_NAMES(ECharacterValidation, None, Integer, Decimal, Alphanumeric, Regex)

struct TextRules {
    ECharacterValidation validation = ECharacterValidation::None;
    /// For `Regex`; empty: every character passes.
    std::function<bool(char16_t)> pattern;
    /// Decides in place of all the rest: text, position and character; the character to take, or 0.
    std::function<char16_t(std::u16string_view, int, char16_t)> custom;
    bool isOn = true;  ///< off: everything passes

    /// The selection as it stands, whose text is cut out of `text` when it is about to be typed over.
    struct Place {
        int position = 0;
        int anchor = 0, focus = 0;
    };
    /// The character to take, or 0.
    char16_t Check(std::u16string_view text, Place place, char16_t character) const;

    /// Texts are checked as a whole only when something more than the renderer's needs is asked of them.
    bool ChecksWholeTexts() const { return custom || validation != ECharacterValidation::None; }
};

inline bool IsHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
inline bool IsLowSurrogate(char16_t unit) { return unit >= 0xDC00 && unit < 0xE000; }
inline bool IsSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xE000; }

}  // namespace Lumora
