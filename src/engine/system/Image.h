// Pictures in memory, and how they are read from and written to PNG files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/system/Files.h"

namespace engine {

/// A picture in memory: RGBA with 8 bits each, top row first, colours not multiplied by alpha.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {}
    uint8_t* At(int x, int y) { return &pixels[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return const_cast<Image*>(this)->At(x, y); }
};

/// Decodes the bytes of a PNG file. Returns std::nullopt if they are broken.
[[nodiscard]] std::optional<Image> DecodeImage(std::string_view bytes);
/// Writes a picture as a PNG file to any path on this machine, for screenshots. False if that fails.
[[nodiscard]] bool SaveImage(const Image& image, const std::string& machinePath);

}  // namespace engine
