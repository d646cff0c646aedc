// Packs text with gzip and Base64. Level files have this form, and so have some texts in the player record that is sent to the server.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Compresses a text with gzip and returns the result as Base64 in one line. The same text always gives the same result.
std::string Pack(std::string_view text);
/// Returns the text that `Pack` has packed. `source` names the text in errors. Throws `DataError` if the input is broken or the text
/// larger than 64 MB.
[[nodiscard]] std::string Unpack(std::string_view packed, std::string_view source);

/// Returns the CRC-32 of the text.
uint32_t Checksum(std::string_view text);

std::string ToBase64(std::string_view bytes);
/// Decodes Base64 into `bytes`. If the text isn't Base64, returns false and leaves `bytes` as it is.
[[nodiscard]] bool FromBase64(std::string_view text, std::string& bytes);

}  // namespace engine
