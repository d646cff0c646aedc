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

namespace {

/// The device counts rows from the bottom, and wants colours multiplied by alpha: no dark seams at soft edges.
void TurnForDevice(Image& image) {
    const int row = image.width * 4;
    for (int top = 0, bottom = image.height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(image.At(0, top), image.At(0, top) + row, image.At(0, bottom));
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        unsigned alpha = image.pixels[i + 3];
        for (size_t part = i; part < i + 3; ++part) image.pixels[part] = static_cast<uint8_t>((image.pixels[part] * alpha + 127) / 255);
    }
}

/// As the device wants it. On any thread.
std::optional<Image> ReadPage(const std::string& file) {
    auto image = ReadImage(FileRoot::Content, file);
    if (image) TurnForDevice(*image);
    return image;
}

}  // namespace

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
    if (unread_ && !unread_->reading) unread_->reading = RunOnWorker([file = unread_->file] { return ReadPage(file); });
}

bool Texture::IsRead() const { return !unread_ || (unread_->reading && unread_->reading->IsDone()); }

DeviceTexture Texture::Handle() const {
    if (auto unread = std::move(unread_)) {
        handle_ = Device::MakeTexture(size_, options_.format, options_.repeats, options_.isSmooth);
        auto image = unread->reading ? std::move(unread->reading->Join()) : ReadPage(unread->file);
        if (image) Device::WriteTexture(handle_, PixelFormat::Rgba, {0, 0}, {image->width, image->height}, image->pixels.data());
        else LogError("{}: expected a picture", unread->file);
    }
    return handle_;
}

void Texture::Write(Vector2Int place, Image image) {
    if (!Device::HasGraphics()) return;
    TurnForDevice(image);
    const Vector2Int lowest{place.x, size_.y - place.y - image.height};
    Device::WriteTexture(Handle(), PixelFormat::Rgba, lowest, {image.width, image.height}, image.pixels.data());  // over the file's picture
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
