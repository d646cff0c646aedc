// Images in memory; reads them from image files, and writes them as PNG files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/system/Files.h"

namespace engine {

/// An image in memory: RGBA with 8 bits per channel, top row first, colours not multiplied by alpha.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4) {}
    uint8_t* At(int x, int y) { return &pixels[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) * 4]; }
    const uint8_t* At(int x, int y) const { return const_cast<Image*>(this)->At(x, y); }
};

/// Decodes the bytes of an image file, such as a PNG. Returns std::nullopt if they can't be decoded.
[[nodiscard]] std::optional<Image> DecodeImage(std::string_view bytes);
/// Writes an image as a PNG file to any path on this machine, for screenshots. False if that fails.
[[nodiscard]] bool SaveImage(const Image& image, const std::string& machinePath);

}  // namespace engine
