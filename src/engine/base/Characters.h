// Reads and classifies single characters of a text.
#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

/// Returns the character (code point) that begins at the index `place`, and sets `length` to its number of 16-bit units: 1, or 2 for a surrogate
/// pair. An unpaired surrogate is returned as it is.
char32_t CharacterAt(std::u16string_view utf16, size_t place, size_t& length);

/// True for white space as Unicode defines it, which includes line breaks.
bool IsWhiteSpace(char32_t character);
bool IsControl(char32_t character);

}  // namespace engine
