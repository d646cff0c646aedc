// What single characters of a text are.
#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

/// The character that begins at `place`, and how many units it takes; half a pair stands for itself.
char32_t CharacterAt(std::u16string_view utf16, size_t place, size_t& length);

/// All that Unicode calls so, line breaks included.
bool IsWhiteSpace(char32_t character);
bool IsControl(char32_t character);

}  // namespace engine
