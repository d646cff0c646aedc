#include "engine/render/PicturePage.h"

#include <zstd.h>

#include <algorithm>
#include <cstring>
#include <string_view>

namespace engine {

namespace {

constexpr int PAGE_STRIP = 64;  // rows that are compressed together: few, so that reading needs little memory
constexpr std::string_view PAGE_MARK = "page";

struct PageStart {
    char mark[PAGE_MARK.size()];
    int32_t width, height;
};

std::optional<Vector2Int> PageSizeIn(std::string_view content) {
    PageStart start{};
    if (content.size() < sizeof(start)) return std::nullopt;
    std::memcpy(&start, content.data(), sizeof(start));
    if (std::string_view(start.mark, PAGE_MARK.size()) != PAGE_MARK || start.width <= 0 || start.height <= 0) return std::nullopt;
    return Vector2Int{start.width, start.height};
}

}  // namespace

void TurnForDevice(Image& image) {
    const int row = image.width * 4;
    for (int top = 0, bottom = image.height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(image.At(0, top), image.At(0, top) + row, image.At(0, bottom));
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        unsigned alpha = image.pixels[i + 3];
        if (alpha == 255) continue;  // as everywhere in a film, each of whose pictures comes through here
        for (size_t part = i; part < i + 3; ++part) image.pixels[part] = static_cast<uint8_t>((image.pixels[part] * alpha + 127) / 255);
    }
}

std::string PackPage(Image image) {
    constexpr int THOROUGH = 12;
    TurnForDevice(image);
    PageStart start{{}, image.width, image.height};
    PAGE_MARK.copy(start.mark, PAGE_MARK.size());
    std::string content(reinterpret_cast<const char*>(&start), sizeof(start));
    for (int bottom = 0; bottom < image.height; bottom += PAGE_STRIP) {
        size_t size = static_cast<size_t>(std::min(PAGE_STRIP, image.height - bottom)) * static_cast<size_t>(image.width) * 4;
        std::string packed(ZSTD_compressBound(size), '\0');
        packed.resize(ZSTD_compress(packed.data(), packed.size(), image.At(0, bottom), size, THOROUGH));
        content += packed;
    }
    return content;
}

std::optional<Vector2Int> ReadPageSize(const std::string& file) {
    auto start = ReadFileStart(FileRoot::Content, file, sizeof(PageStart));
    return start ? PageSizeIn(*start) : std::nullopt;
}

bool ReadPage(const std::string& file, const std::function<void(int bottom, int rows, const uint8_t* pixels)>& take) {
    auto content = ReadFile(FileRoot::Content, file);
    auto size = content ? PageSizeIn(*content) : std::nullopt;
    if (!size) return false;
    std::string_view packed = std::string_view(*content).substr(sizeof(PageStart));
    const size_t row = static_cast<size_t>(size->x) * 4;
    std::vector<uint8_t> pixels(row * static_cast<size_t>(std::min(PAGE_STRIP, size->y)));
    for (int bottom = 0; bottom < size->y; bottom += PAGE_STRIP) {
        const int rows = std::min(PAGE_STRIP, size->y - bottom);
        const size_t length = ZSTD_findFrameCompressedSize(packed.data(), packed.size());
        if (ZSTD_isError(length)) return false;
        if (ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), length) != row * static_cast<size_t>(rows)) return false;
        take(bottom, rows, pixels.data());
        packed.remove_prefix(length);
    }
    return true;
}

}  // namespace engine
