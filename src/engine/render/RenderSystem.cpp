#include "engine/render/RenderSystem.h"

#include <algorithm>
#include <cassert>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneWorld.h"
#include "engine/system/Screen.h"

namespace engine {

namespace {

RenderSystem* current = nullptr;

// The two programs that everything else falls back to are part of the engine.
constexpr const char* SPRITE_SHADER = R"(/* { "properties": { "_Flash": [1, 1, 1, 0] } } */
#pass
void main() {
    color = texture(_MainTex, uv) * tint;
    color.rgb = mix(color.rgb, _Flash.rgb * color.a, _Flash.a);
}
)";
constexpr const char* COPY_SHADER = R"(/* { "blend": "Off" } */
#pass
void main() { color = texture(_MainTex, uv); }
)";

Image Plain(uint8_t value) {
    Image image(4, 4);
    for (size_t i = 0; i < image.pixels.size(); ++i) image.pixels[i] = i % 4 == 3 ? 255 : value;
    return image;
}

}  // namespace

RenderSystem::RenderSystem(bool hasGraphics) {
    assert(!current);
    current = this;
    Device::Begin(hasGraphics);
    white_ = std::make_unique<Texture>(Plain(255));
    black_ = std::make_unique<Texture>(Plain(0));
    whiteSprite_ = std::make_unique<Sprite>(white_.get(), SpriteEntry{"white", 0, {1, 1, 2, 2}, {}, {0.5f, 0.5f}, {}, 2});
    spriteShader_ = std::make_unique<Shader>("Sprite", SPRITE_SHADER);
    copyShader_ = std::make_unique<Shader>("Copy", COPY_SHADER);
    spriteMaterial_ = std::make_unique<Material>(spriteShader_.get());
    copyMaterial_ = std::make_unique<Material>(copyShader_.get());
}

RenderSystem::~RenderSystem() {
    Graphics::DropTemporaries();
    whiteSprite_.reset();
    white_.reset();
    black_.reset();
    spriteMaterial_.reset();
    copyMaterial_.reset();
    spriteShader_.reset();
    copyShader_.reset();
    Device::End();
    current = nullptr;
}

RenderSystem& RenderSystem::Get() { return *current; }

void RenderSystem::RenderFrame() {
    Device::ResetCounts();
    auto cameras = cameras_;
    std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
        return std::pair(a->depth, a->InstanceId()) < std::pair(b->depth, b->InstanceId());
    });
    for (Camera* camera : cameras)
        if (camera->IsActiveAndEnabled()) Render(*camera);
    draws_ = Device::DrawCount();
    Graphics::ReportKept();
}

void RenderSystem::Render(Camera& camera) {
    RenderTexture* destination = camera.Target();
    std::vector<ImagePass*> passes;
    for (ImagePass* pass : camera.GetObject().GetAll<ImagePass>())
        if (pass->IsActiveAndEnabled() && pass->HasWork()) passes.push_back(pass);

    // With passes, the camera draws into a texture of its own first.
    RenderTexture* picture = passes.empty() ? destination : &Graphics::TakeTemporary(camera.PixelSize(), 24);
    Graphics::SetTarget(picture);
    if (camera.clears) Device::Clear(camera.clearColor);
    else if (!passes.empty()) Device::Clear({0, 0, 0, 0});
    DrawWhatItSees(camera);
    for (const auto& commands : camera.Commands()) commands->Run();

    for (size_t i = 0; i < passes.size(); ++i) {
        bool isLast = i + 1 == passes.size();
        RenderTexture* next = isLast ? destination : &Graphics::TakeTemporary(camera.PixelSize(), 24);
        Guarded(passes[i], "OnImage", [&] { passes[i]->OnImage(*picture, next); });
        Graphics::GiveBack(*picture);
        picture = next;
    }
}

void RenderSystem::DrawWhatItSees(const Camera& camera) {
    SceneWorld::Get().UpdateTreeOrder();
    struct Entry {
        SortingLayer layer;
        int order, queue;
        float nearness;
        int tree, id;
        Renderer* renderer;
    };
    std::vector<Entry> entries;
    entries.reserve(renderers_.size());
    for (Renderer* renderer : renderers_) {
        const Object& object = renderer->GetObject();
        if (!(camera.cullingMask >> object.LayerNumber() & 1)) continue;
        const Material* material = renderer->SharedMaterial();
        entries.push_back({renderer->sortingLayer, renderer->order, material ? material->queue : 3000,
                           -object.GetTransform().Position().z, object.TreeOrder(), renderer->InstanceId(), renderer});
    }
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.layer, a.order, a.queue, a.nearness, a.tree, a.id) < std::tie(b.layer, b.order, b.queue, b.nearness, b.tree, b.id);
    });
    batcher_.Begin(camera.ViewProjection());
    for (const Entry& entry : entries) entry.renderer->Draw(batcher_, camera);
    batcher_.End();
}

Image RenderSystem::Screenshot() {
    Graphics::SetTarget(nullptr);
    return Device::ReadPixels(Screen::Size());
}

}  // namespace engine
