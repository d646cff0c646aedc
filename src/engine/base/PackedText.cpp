#include "engine/base/PackedText.h"

#include <zlib.h>

#include <array>

#include "engine/base/Json.h"

namespace engine {

namespace {
constexpr size_t LARGEST_TEXT = 64u << 20;
constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr int GZIP = 15 + 16;  // zlib's way to ask for the largest window and a gzip header
}  // namespace

uint32_t Checksum(std::string_view text) {
    return static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(text.data()), static_cast<uInt>(text.size())));
}

std::string Pack(std::string_view text) {
    z_stream stream{};
    if (deflateInit2(&stream, 6, Z_DEFLATED, GZIP, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw DataError("", "", "no memory to pack a text");
    gz_header header{};
    header.os = 255;  // unknown, so that the same text gives the same bytes everywhere
    deflateSetHeader(&stream, &header);
    std::string packed(deflateBound(&stream, text.size()) + 32, '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return ToBase64(packed);
}

std::string Unpack(std::string_view packed, std::string_view source) {
    std::string bytes;
    if (!FromBase64(packed, bytes)) throw DataError(source, "", "expected Base64 text");
    z_stream stream{};
    if (inflateInit2(&stream, GZIP) != Z_OK) throw DataError(source, "", "no memory to unpack a text");
    stream.next_in = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string text;
    int state = Z_OK;
    std::array<char, 65536> chunk;
    while (state == Z_OK && text.size() <= LARGEST_TEXT) {
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = chunk.size();
        state = inflate(&stream, Z_NO_FLUSH);
        text.append(chunk.data(), chunk.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (text.size() > LARGEST_TEXT) throw DataError(source, "", "the unpacked text is larger than 64 MB");
    if (state != Z_STREAM_END) throw DataError(source, "", "expected gzip data");
    return text;
}

std::string ToBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        uint32_t group = 0;
        for (size_t k = 0; k < 3; ++k) group = group << 8 | (i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0u);
        for (size_t k = 0; k < 4; ++k) text += i + k <= bytes.size() ? ALPHABET[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

bool FromBase64(std::string_view text, std::string& bytes) {
    if (text.size() % 4 != 0) return false;
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string result;
    result.reserve(text.size() / 4 * 3);
    static const std::array<int8_t, 256> values = [] {
        std::array<int8_t, 256> table;
        table.fill(-1);
        for (size_t i = 0; i < ALPHABET.size(); ++i) table[static_cast<unsigned char>(ALPHABET[i])] = static_cast<int8_t>(i);
        return table;
    }();
    for (size_t i = 0; i < text.size(); i += 4) {
        uint32_t group = 0;
        for (size_t k = 0; k < 4; ++k) {
            bool isPadding = i + k >= text.size() - padding;
            int value = isPadding ? 0 : values[static_cast<unsigned char>(text[i + k])];
            if (value < 0) return false;
            group = group << 6 | static_cast<uint32_t>(value);
        }
        for (size_t k = 0; k < 3; ++k) result += static_cast<char>(group >> (16 - 8 * k) & 255);
    }
    result.resize(result.size() - padding);
    bytes = std::move(result);
    return true;
}

}  // namespace engine
