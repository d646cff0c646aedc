#include "engine/render/Texture.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/render/Device.h"
#include "engine/render/PicturePage.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"

namespace engine {

Texture::Texture(Vector2Int size, const TextureOptions& options)
    : size_(size), options_(options), handle_(Device::MakeTexture(size, options.format, options.repeats, options.isSmooth)) {}

Texture::Texture(const Image& image, const TextureOptions& options) : Texture(Vector2Int{image.width, image.height}, options) {
    Write({0, 0}, image);
}

Texture::Texture(Vector2Int size, std::string file) : size_(size), unreadFile_(std::move(file)) {}

Texture::~Texture() {
    if (handle_.id) Device::DeleteTexture(handle_);
}

DeviceTexture Texture::Handle() const {
    if (std::string file = std::exchange(unreadFile_, {}); !file.empty()) {
        handle_ = Device::MakeTexture(size_, options_.format, options_.repeats, options_.isSmooth);
        auto write = [this](int bottom, int rows, const uint8_t* pixels) {
            Device::WriteTexture(handle_, PixelFormat::Rgba, {0, bottom}, {size_.x, rows}, pixels);
        };
        if (!ReadPage(file, write)) LogError("{} is missing or broken: build the target \"content\" again", file);
    }
    return handle_;
}

void Texture::Write(Vector2Int place, Image image) {
    if (!Device::HasGraphics()) return;
    TurnForDevice(image);
    const Vector2Int lowest{place.x, size_.y - place.y - image.height};
    Device::WriteTexture(Handle(), PixelFormat::Rgba, lowest, {image.width, image.height}, image.pixels.data());  // `Handle` reads the file first
}

void Texture::Write(Vector2Int place, Vector2Int size, const uint8_t* values) {
    if (!Device::HasGraphics()) return;
    std::vector<uint8_t> flipped(static_cast<size_t>(size.x) * static_cast<size_t>(size.y));
    for (int y = 0; y < size.y; ++y)
        std::copy_n(values + static_cast<ptrdiff_t>(y) * size.x, size.x, flipped.begin() + static_cast<ptrdiff_t>(size.y - 1 - y) * size.x);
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
    std::string file = path + ".page";
    auto size = ReadPageSize(file);
    if (!size) return nullptr;
    return Device::HasGraphics() ? std::make_unique<Texture>(*size, file) : std::make_unique<Texture>(*size);  // without graphics nobody sees it
}
AT_START = RegisterAssetLoader({&typeid(Texture), "Texture", "", ".page", LoadTexture});

}  // namespace

}  // namespace engine
