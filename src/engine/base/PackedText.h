// Gzip and Base64: how level plans, layouts and the server form of records are stored.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// UTF-8 text -> gzip (fixed header, no time stamp, fixed level) -> Base64 with padding, in one line.
std::string Pack(std::string_view text);
/// Throws `DataError` on broken input and above 64 MB.
[[nodiscard]] std::string Unpack(std::string_view packed, std::string_view source);

/// CRC-32.
uint32_t Checksum(std::string_view text);

std::string ToBase64(std::string_view bytes);
[[nodiscard]] bool FromBase64(std::string_view text, std::string& bytes);

}  // namespace engine
