#include "engine/render/Texture.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/render/Device.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/system/Threads.h"

namespace engine {

Texture::Texture(Vector2Int size, const TextureOptions& options)
    : size_(size), options_(options), handle_(Device::MakeTexture(size, options.format, options.repeats, options.isSmooth)) {}

Texture::Texture(const Image& image, const TextureOptions& options) : Texture(Vector2Int{image.width, image.height}, options) {
    Write({0, 0}, image);
}

/// A page that nobody has drawn yet.
struct Texture::Unread {
    std::string file;
    std::shared_ptr<WorkerOperation<std::optional<Image>>> reading;  ///< null until it was asked for ahead
};

Texture::Texture(Vector2Int size, std::string file) : size_(size), unread_(new Unread{std::move(file), nullptr}) {}

Texture::~Texture() {
    if (handle_.id) Device::DeleteTexture(handle_);
}

void Texture::ReadAhead() {
    if (unread_ && !unread_->reading) unread_->reading = RunOnWorker([file = unread_->file] { return ReadImage(FileRoot::Content, file); });
}

DeviceTexture Texture::Handle() const {
    if (auto unread = std::move(unread_)) {
        handle_ = Device::MakeTexture(size_, options_.format, options_.repeats, options_.isSmooth);
        auto image = unread->reading ? std::move(unread->reading->Join()) : ReadImage(FileRoot::Content, unread->file);
        if (image) WritePixels({0, 0}, *image);
        else LogError("{}: expected a picture", unread->file);
    }
    return handle_;
}

void Texture::Write(Vector2Int place, const Image& image) {
    Handle();  // what is written lies over the file's picture
    WritePixels(place, image);
}

void Texture::WritePixels(Vector2Int place, const Image& image) const {
    if (!Device::HasGraphics()) return;
    // The device counts rows from the bottom, and wants colours multiplied by alpha: no dark seams at soft edges.
    constexpr int STRIP = 64;  // rows at a time: a page needs no second copy of itself
    size_t row = static_cast<size_t>(image.width) * 4;
    std::vector<uint8_t> pixels(row * static_cast<size_t>(std::min(STRIP, image.height)));
    for (int top = 0; top < image.height; top += STRIP) {
        int rows = std::min(STRIP, image.height - top);
        for (int y = 0; y < rows; ++y) {
            const uint8_t* from = image.At(0, top + y);
            uint8_t* to = &pixels[static_cast<size_t>(rows - 1 - y) * row];
            for (size_t i = 0; i < row; i += 4) {
                unsigned alpha = from[i + 3];
                for (size_t part = 0; part < 3; ++part) to[i + part] = static_cast<uint8_t>((from[i + part] * alpha + 127) / 255);
                to[i + 3] = static_cast<uint8_t>(alpha);
            }
        }
        Device::WriteTexture(handle_, PixelFormat::Rgba, {place.x, size_.y - place.y - top - rows}, {image.width, rows}, pixels.data());
    }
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
    auto size = ReadImageSize(FileRoot::Content, file);
    if (!size) return nullptr;
    return Device::HasGraphics() ? std::make_unique<Texture>(*size, file) : std::make_unique<Texture>(*size);  // nobody will look at it
}
AT_START = RegisterAssetLoader({&typeid(Texture), "Texture", "", ".png", LoadTexture});

}  // namespace

}  // namespace engine
