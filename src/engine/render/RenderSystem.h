// Draws a frame: all cameras in the order of their depth, and for each of them the renderers on the layers that it sees, sorted by `DrawPlace`.
// Cameras and renderers that are hidden behind a renderer that fills the whole view (`Renderer::Covers`) are left out.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"

namespace engine {

class Backdrop;

class RenderSystem {
public:
    /// Starts the render system. If `hasGraphics` is true, an OpenGL context must be current; if false, everything works as usual, but nothing is
    /// drawn.
    explicit RenderSystem(bool hasGraphics);
    ~RenderSystem();
    static RenderSystem& Get();

    void RenderFrame();
    void Render(Camera& camera);

    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(Backdrop& backdrop) { backdrops_.push_back(&backdrop); }
    void Remove(Backdrop& backdrop) { std::erase(backdrops_, &backdrop); }
    void Add(Camera& camera) { cameras_.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(cameras_, &camera); }
    /// Returns the first enabled camera whose object has this tag; null if there is none.
    Camera* CameraTagged(std::string_view tag) const;

    Texture& White() { return *white_; }
    Texture& Black() { return *black_; }
    Sprite& WhiteSprite() { return *whiteSprite_; }
    Material& SpriteMaterial() { return *spriteMaterial_; }
    Material& CopyMaterial() { return *copyMaterial_; }
    Material& ModelMaterial();  ///< the default material of models; created when first needed

    /// Draws these renderers into the current target, sorted by `DrawPlace`.
    void DrawInOrder(const std::vector<Renderer*>& seen, const Matrix4& viewProjection, const Camera& camera);

    /// Returns a screenshot of the last frame, including canvases with `CanvasMode::Overlay`.
    Image Screenshot();

    /// Returns the number of draw calls since the last frame began, including those of canvases with `CanvasMode::Overlay`.
    int DrawsLastFrame() const;

private:
    /// Returns whether the last camera draws over the others and covers them. False if a texture or a command list needs an image of these cameras.
    bool LastCoversOthers(const std::vector<Camera*>& cameras) const;
    std::vector<Renderer*> WhatItSees(const Camera& camera) const;

    std::vector<Renderer*> renderers_;  ///< all enabled renderers, unsorted: each camera sorts those that it sees
    std::vector<Camera*> cameras_;
    std::vector<Backdrop*> backdrops_;
    Batcher batcher_;
    std::unique_ptr<Texture> white_, black_;
    std::unique_ptr<Sprite> whiteSprite_;
    std::unique_ptr<Material> spriteMaterial_, copyMaterial_, modelMaterial_;
};

}  // namespace engine
