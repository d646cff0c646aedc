#include "engine/render/Texture.h"

#include <memory>

#include "engine/render/Device.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"

namespace engine {

Texture::Texture(Vector2Int size, const TextureOptions& options)
    : size_(size), options_(options), handle_(Device::MakeTexture(size, options.format, options.repeats, options.isSmooth)) {}

Texture::Texture(const Image& image, const TextureOptions& options) : Texture(Vector2Int{image.width, image.height}, options) {
    Write({0, 0}, image);
}

Texture::~Texture() { Device::DeleteTexture(handle_); }

void Texture::Write(Vector2Int place, const Image& image) {
    if (!Device::HasGraphics()) return;
    // The device counts rows from the bottom, and wants colours multiplied by alpha: no dark seams at soft edges.
    std::vector<uint8_t> pixels(image.pixels.size());
    size_t row = static_cast<size_t>(image.width) * 4;
    for (int y = 0; y < image.height; ++y) {
        const uint8_t* from = image.At(0, y);
        uint8_t* to = &pixels[static_cast<size_t>(image.height - 1 - y) * row];
        for (size_t i = 0; i < row; i += 4) {
            unsigned alpha = from[i + 3];
            for (size_t part = 0; part < 3; ++part) to[i + part] = static_cast<uint8_t>((from[i + part] * alpha + 127) / 255);
            to[i + 3] = static_cast<uint8_t>(alpha);
        }
    }
    Device::WriteTexture(handle_, PixelFormat::Rgba, {place.x, size_.y - place.y - image.height}, {image.width, image.height}, pixels.data());
}

void Texture::Write(Vector2Int place, Vector2Int size, const uint8_t* values) {
    if (!Device::HasGraphics()) return;
    std::vector<uint8_t> flipped(static_cast<size_t>(size.x) * static_cast<size_t>(size.y));
    for (int y = 0; y < size.y; ++y)
        std::copy_n(values + static_cast<ptrdiff_t>(y) * size.x, size.x,
                    flipped.begin() + static_cast<ptrdiff_t>(size.y - 1 - y) * size.x);
    Device::WriteTexture(handle_, PixelFormat::Single, {place.x, size_.y - place.y - size.y}, size, flipped.data());
}

Texture& Texture::White() { return RenderSystem::Get().White(); }
Texture& Texture::Black() { return RenderSystem::Get().Black(); }

RenderTexture::RenderTexture(Vector2Int size, int depthBits, const TextureOptions& options)
    : Texture(size, options), depthBits_(depthBits), target_(Device::MakeTarget(Handle(), size, depthBits > 0)) {}

RenderTexture::~RenderTexture() { Device::DeleteTarget(target_); }

Image RenderTexture::Read() const {
    Device::UseTarget(target_);
    return Device::ReadPixels(Size());
}

namespace {

std::unique_ptr<Asset> LoadTexture(const std::string& path) {
    std::string file = path + ".png";
    if (!Device::HasGraphics()) {  // nobody will look at it
        auto size = ReadImageSize(FileRoot::Content, file);
        return size ? std::make_unique<Texture>(*size) : nullptr;
    }
    auto image = ReadImage(FileRoot::Content, file);
    return image ? std::make_unique<Texture>(*image) : nullptr;
}
AT_START = RegisterAssetLoader({&typeid(Texture), "Texture", "", ".png", LoadTexture});

}  // namespace

}  // namespace engine
