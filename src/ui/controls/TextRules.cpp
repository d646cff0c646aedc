#include "ui/controls/TextRules.h"

namespace Lumora {

namespace {

/// False for codes below 32 other than 0, tab and line breaks, for halves of emoji, and for codes that are no characters.
bool CanBeShown(char16_t c) {
    if (c < u' ') return c == 0 || c == u'\t' || c == u'\n' || c == u'\r';
    return !IsSurrogate(c) && c < 0xFFFE;
}

bool IsDigit(char16_t c) { return c >= u'0' && c <= u'9'; }
bool IsLetter(char16_t c) { return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z'); }

bool IsOfNumber(std::u16string_view text, TextRules::Place place, char16_t c, bool isDecimal) {
    bool isAtStart = place.anchor == 0 || place.focus == 0;
    bool hasDash = text.starts_with(u'-');
    bool isDashSelected = hasDash && isAtStart && place.anchor != place.focus;
    if (hasDash && place.position == 0 && !isDashSelected) return false;  // nothing can be inserted before a dash
    if (IsDigit(c)) return true;
    if (c == u'-') return place.position == 0 || isAtStart;
    return isDecimal && (c == u'.' || c == u',') && text.find_first_of(u".,") == std::u16string_view::npos;
}

}  // namespace

char16_t TextRules::Check(std::u16string_view text, Place place, char16_t character) const {
    if (custom) return custom(text, place.position, character);
    if (!isOn) return character;
    if (!CanBeShown(character)) return 0;
    bool passes = false;
    switch (validation) {
        case ECharacterValidation::None: passes = true; break;
        case ECharacterValidation::Integer: passes = IsOfNumber(text, place, character, false); break;
        case ECharacterValidation::Decimal: passes = IsOfNumber(text, place, character, true); break;
        case ECharacterValidation::Alphanumeric: passes = IsDigit(character) || IsLetter(character); break;
        case ECharacterValidation::Regex: passes = !pattern || pattern(character); break;
    }
    return passes ? character : u'\0';
}

}  // namespace Lumora
