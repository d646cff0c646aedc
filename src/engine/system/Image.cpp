#include "engine/system/Image.h"

#include <SDL.h>
#include <SDL_image.h>

#include <memory>

namespace engine {

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
}

std::optional<Image> DecodeImage(std::string_view bytes) {
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface decoded(stream ? IMG_Load_RW(stream, 1) : nullptr, SDL_FreeSurface);
    if (!decoded) return std::nullopt;
    if (decoded->format->format != SDL_PIXELFORMAT_RGBA32) decoded.reset(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!decoded) return std::nullopt;
    Image image;
    image.width = decoded->w;
    image.height = decoded->h;
    size_t row = static_cast<size_t>(image.width) * 4;
    image.pixels.reserve(row * static_cast<size_t>(image.height));
    const auto* from = static_cast<const uint8_t*>(decoded->pixels);
    for (int y = 0; y < image.height; ++y, from += decoded->pitch) image.pixels.insert(image.pixels.end(), from, from + row);
    return image;
}

bool SaveImage(const Image& image, const std::string& machinePath) {
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(image.pixels.data()), image.width, image.height, 32, image.width * 4,
                                                       SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), machinePath.c_str()) == 0;
}

}  // namespace engine
