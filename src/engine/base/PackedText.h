// Gzip and Base64: how level plans, layouts and the server form of records are stored.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Compresses UTF-8 text with gzip and returns that as Base64 in one line. The same text always gives the same result.
std::string Pack(std::string_view text);
/// The reverse of `Pack`. `source` names the text in errors. Throws `DataError` if the input is broken or the text larger than 64 MB.
[[nodiscard]] std::string Unpack(std::string_view packed, std::string_view source);

/// CRC-32.
uint32_t Checksum(std::string_view text);

std::string ToBase64(std::string_view bytes);
/// False if the text isn't Base64; `bytes` then stays as it is.
[[nodiscard]] bool FromBase64(std::string_view text, std::string& bytes);

}  // namespace engine
