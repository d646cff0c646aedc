// Pictures on the graphics device. Texture places (uv) count from the lower left corner.
#pragma once

#include <string>

#include "engine/base/AssetRef.h"
#include "engine/render/DeviceTypes.h"
#include "engine/system/Image.h"

namespace engine {

struct TextureOptions {
    PixelFormat format = PixelFormat::Rgba;
    bool repeats = false;
    bool isSmooth = true;
};

class Texture : public Asset {
public:
    explicit Texture(Vector2Int size, const TextureOptions& options = {});
    explicit Texture(const Image& image, const TextureOptions& options = {});
    /// For a file of the content (PicturePage.h), which is read when the texture is first drawn.
    Texture(Vector2Int size, std::string file);
    ~Texture() override;
    bool IsRead() const { return unreadFile_.empty(); }

    int Width() const { return size_.x; }
    int Height() const { return size_.y; }
    Vector2Int Size() const { return size_; }
    bool Repeats() const { return options_.repeats; }
    DeviceTexture Handle() const;

    /// Replaces a part of the picture. `place` is its upper left corner and counts from the texture's upper left corner, as in `Image`.
    void Write(Vector2Int place, Image image);
    /// The same for textures of the format `Single`: one byte a pixel.
    void Write(Vector2Int place, Vector2Int size, const uint8_t* values);

    static Texture& White();  ///< 4 x 4 pixels
    static Texture& Black();

private:
    Vector2Int size_;
    TextureOptions options_;
    mutable DeviceTexture handle_;  ///< none while the file is unread
    mutable std::string unreadFile_;
};

/// A texture that cameras and passes draw into.
class RenderTexture final : public Texture {
public:
    /// `depthBits`: 0, or 24 with a stencil.
    RenderTexture(Vector2Int size, int depthBits, const TextureOptions& options = {});
    ~RenderTexture() override;
    const DeviceTarget& Target() const { return target_; }
    int DepthBits() const { return depthBits_; }
    Image Read() const;

private:
    int depthBits_;
    DeviceTarget target_;
};

}  // namespace engine
