// Images in the memory of the graphics device. Texture coordinates (uv) count from the lower left corner.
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
    /// Makes a texture from the file of an atlas page (PicturePage.h), which has this size. The file is read only when the texture is first used.
    Texture(Vector2Int size, std::string file);
    ~Texture() override;
    bool IsRead() const { return unreadFile_.empty(); }

    int Width() const { return size_.x; }
    int Height() const { return size_.y; }
    Vector2Int Size() const { return size_; }
    bool Repeats() const { return options_.repeats; }
    DeviceTexture Handle() const;

    /// Replaces a part of the texture by an image. `place` is that part's upper left corner, in pixels from the texture's upper left corner.
    void Write(Vector2Int place, Image image);
    /// Replaces a part of a texture that has one byte per pixel (format `Single`). `place` is that part's upper left corner, in pixels from the
    /// texture's upper left corner.
    void Write(Vector2Int place, Vector2Int size, const uint8_t* values);

    static Texture& White();  ///< a plain white texture of 4 x 4 pixels
    static Texture& Black();

private:
    Vector2Int size_;
    TextureOptions options_;
    mutable DeviceTexture handle_;  ///< for atlas pages, the id is 0 until the file has been read
    mutable std::string unreadFile_;
};

/// A texture that can be drawn into, for example by a camera.
class RenderTexture final : public Texture {
public:
    /// Makes a texture of this size. `depthBits` is 0 for no depth buffer, or 24 for one with a stencil.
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
