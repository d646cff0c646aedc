#include "engine/render/RenderSystem.h"

#include <algorithm>
#include <cassert>

#include "engine/base/Log.h"
#include "engine/render/Backdrop.h"
#include "engine/render/Device.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneWorld.h"
#include "engine/system/Screen.h"

namespace engine {

namespace {

RenderSystem* currentRenderer = nullptr;

Image Plain(uint8_t value) {
    Image image(4, 4);
    for (size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = i % 4 == 3 ? 255 : value;
    return image;
}

}  // namespace

RenderSystem::RenderSystem(bool hasGraphics) {
    assert(!currentRenderer);
    currentRenderer = this;
    Device::Begin(hasGraphics);
    white_ = std::make_unique<Texture>(Plain(255));
    black_ = std::make_unique<Texture>(Plain(0));
    whiteSprite_ = std::make_unique<Sprite>(white_.get(), SpriteEntry{"white", 0, {1, 1, 2, 2}, {}, {0.5f, 0.5f}, {}, 2});
    spriteMaterial_ = std::make_unique<Material>(Shader::Find("Sprite"));
    copyMaterial_ = std::make_unique<Material>(Shader::Find("Copy"));
}

RenderSystem::~RenderSystem() {
    Graphics::DropTemporaries();
    whiteSprite_.reset();
    white_.reset();
    black_.reset();
    spriteMaterial_.reset();
    copyMaterial_.reset();
    modelMaterial_.reset();
    Device::End();
    currentRenderer = nullptr;
}

RenderSystem& RenderSystem::Get() { return *currentRenderer; }

Material& RenderSystem::ModelMaterial() {
    if (!modelMaterial_) modelMaterial_ = std::make_unique<Material>(Shader::Find("Model"));
    return *modelMaterial_;
}

void RenderSystem::Add(Renderer& renderer) {
    renderer.place_ = renderers_.size();
    renderers_.push_back(&renderer);
}

void RenderSystem::Remove(Renderer& renderer) {
    renderers_[renderer.place_] = renderers_.back();
    renderers_[renderer.place_]->place_ = renderer.place_;
    renderers_.pop_back();
}

Camera* RenderSystem::CameraTagged(std::string_view tag) const {
    auto found = std::ranges::find_if(cameras_, [&](const Camera* camera) { return camera->GetObject().Tag() == tag; });
    return found == cameras_.end() ? nullptr : *found;
}

void RenderSystem::RenderFrame() {
    Device::BeginFrame();
    SceneWorld::Get().UpdateTreeOrder();
    for (Backdrop* backdrop : backdrops_) backdrop->Refresh();
    std::vector<Camera*> cameras;
    for (Camera* camera : cameras_)
        if (camera->IsActiveAndEnabled()) cameras.push_back(camera);
    std::sort(cameras.begin(), cameras.end(),
              [](const Camera* a, const Camera* b) { return std::pair(a->depth, a->InstanceId()) < std::pair(b->depth, b->InstanceId()); });
    if (LastCoversOthers(cameras)) cameras = {cameras.back()};
    if (cameras.empty() || !cameras.front()->clears) Graphics::Clear(nullptr, {0, 0, 0, 1});  // nothing else clears the screen
    for (Camera* camera : cameras) Render(*camera);
    Graphics::TidyTemporaries();
}

bool RenderSystem::LastCoversOthers(const std::vector<Camera*>& cameras) const {
    if (cameras.size() < 2 || cameras.back()->clears) return false;
    auto isNeeded = [](const Camera* camera) { return camera->Target() || !camera->Commands().empty(); };
    const Camera& last = *cameras.back();
    return std::ranges::none_of(cameras, isNeeded) &&
           std::ranges::any_of(WhatItSees(last), [&](Renderer* renderer) { return renderer->Covers(last); });
}

void RenderSystem::Render(Camera& camera) {
    RenderTexture* destination = camera.Target();
    std::vector<ImagePass*> passes;
    for (ImagePass* pass : camera.GetObject().GetAll<ImagePass>())
        if (pass->IsActiveAndEnabled() && pass->HasWork()) passes.push_back(pass);

    // If there are image passes, the camera first draws into a temporary texture.
    RenderTexture* picture = passes.empty() ? destination : &Graphics::TakeTemporary(camera.PixelSize(), 24);
    if (!camera.clears && picture != destination) Graphics::Copy(destination, *picture);
    Graphics::SetTarget(picture);
    if (camera.clears) Device::Clear(camera.clearColor);
    else Device::ClearStencil();
    SceneWorld::Get().UpdateTreeOrder();
    DrawInOrder(WhatItSees(camera), camera.ViewProjection(), camera);

    for (size_t i = 0; i < passes.size(); ++i) {
        bool isLast = i + 1 == passes.size();
        RenderTexture* next = isLast ? destination : &Graphics::TakeTemporary(camera.PixelSize(), 24);
        Guarded(passes[i], "OnImage", [&] { passes[i]->OnImage(*picture, next); });
        Graphics::GiveBack(*picture);
        picture = next;
    }

    Graphics::SetTarget(destination);
    auto lists = camera.Commands();  // copied, because a command may remove its own list
    for (const auto& commands : lists) commands->Run();
}

std::vector<Renderer*> RenderSystem::WhatItSees(const Camera& camera) const {
    std::vector<Renderer*> seen;
    seen.reserve(renderers_.size());
    for (Renderer* renderer : renderers_)
        if (!renderer->isInBackdrop_ && camera.cullingMask >> renderer->GetObject().LayerNumber() & 1) seen.push_back(renderer);
    return seen;
}

void RenderSystem::DrawInOrder(const std::vector<Renderer*>& seen, const Matrix4& viewProjection, const Camera& camera) {
    struct Entry {
        DrawPlace place;
        Renderer* renderer;
    };
    std::vector<Entry> entries;
    entries.reserve(seen.size());
    for (Renderer* renderer : seen) entries.push_back({renderer->PlaceInDrawing(), renderer});
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.place < b.place; });
    auto cover = std::find_if(entries.rbegin(), entries.rend(), [&](const Entry& entry) { return entry.renderer->Covers(camera); });
    if (cover != entries.rend()) entries.erase(entries.begin(), cover.base() - 1);
    batcher_.Begin(viewProjection);
    for (const Entry& entry : entries) {
        const PropertyBlock& own = entry.renderer->properties;
        batcher_.SetOverrides(own.IsEmpty() ? nullptr : &own);
        entry.renderer->Draw(batcher_, camera);
    }
    batcher_.End();
}

int RenderSystem::DrawsLastFrame() const { return Device::DrawCount(); }

Image RenderSystem::Screenshot() {
    Graphics::SetTarget(nullptr);
    return Device::ReadPixels(Screen::Size());
}

}  // namespace engine
