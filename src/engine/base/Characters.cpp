#include "engine/base/Characters.h"

namespace engine {

char32_t CharacterAt(std::u16string_view utf16, size_t place, size_t& length) {
    char32_t code = utf16[place];
    bool isPair = code >= 0xD800 && code < 0xDC00 && place + 1 < utf16.size() && utf16[place + 1] >= 0xDC00 && utf16[place + 1] < 0xE000;
    length = isPair ? 2 : 1;
    return isPair ? 0x10000 + ((code - 0xD800) << 10) + (utf16[place + 1] - 0xDC00u) : code;
}

bool IsWhiteSpace(char32_t c) {
    return (c >= 0x09 && c <= 0x0D) || c == 0x20 || c == 0x85 || c == 0xA0 || c == 0x1680 || (c >= 0x2000 && c <= 0x200A) || c == 0x2028 ||
           c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

bool IsControl(char32_t c) { return c < 0x20 || (c >= 0x7F && c < 0xA0); }

}  // namespace engine
