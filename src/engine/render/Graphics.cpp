#include "engine/render/Graphics.h"

#include <algorithm>
#include <memory>

#include "engine/base/Log.h"
#include "engine/render/Device.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Time.h"
#include "engine/system/Screen.h"

namespace engine {

namespace {

struct Temporary {
    std::unique_ptr<RenderTexture> texture;
    PixelFormat format;
    bool isTaken = false, isReported = false, isKept = false;
    int64_t frame = 0;
    std::source_location taker;
};
std::vector<Temporary> temporaries;
Ref<RenderTexture> usedTarget;
Vector2Int windowSize;
std::unique_ptr<RenderTexture> innerScreen;  // null while the screen fills its window

DeviceTarget ScreenTarget() { return innerScreen ? innerScreen->Target() : DeviceTarget(); }

constexpr int64_t LONGEST_USE = 60;  // frames

void DrawWhole(const Texture& source, const Material& material, int pass, const Rect& uv) {
    material.Use(pass, source, Matrix4::Orthographic(0, 1, 0, 1, -1, 1));
    Color::Bytes white{255, 255, 255, 255};
    Vertex corners[] = {{{0, 0}, white, {uv.x, uv.y}},
                        {{1, 0}, white, {uv.Right(), uv.y}},
                        {{1, 1}, white, {uv.Right(), uv.Top()}},
                        {{0, 1}, white, {uv.x, uv.Top()}}};
    constexpr uint16_t TRIANGLES[] = {0, 1, 2, 0, 2, 3};
    Device::Draw(corners, TRIANGLES);
}

}  // namespace

RenderTexture* Graphics::Target() { return usedTarget.Get(); }

void Graphics::SetTarget(RenderTexture* target) {
    usedTarget = target;
    Device::UseTarget(target ? target->Target() : ScreenTarget());
    Device::SetView({0, 0}, target ? target->Size() : Screen::Size());
}

void Graphics::Blit(const Texture& source, RenderTexture* destination, const Material* material, int pass) {
    SetTarget(destination);
    DrawWhole(source, material ? *material : RenderSystem::Get().CopyMaterial(), pass, {0, 0, 1, 1});
}

void Graphics::Copy(RenderTexture* from, RenderTexture& to) {
    Device::Copy(from ? from->Target() : ScreenTarget(), to.Target(), to.Size());
    SetTarget(usedTarget.Get());
}

void Graphics::Cover(const RenderTexture& picture, Vector2Int place) {
    const RenderTexture* target = Target();
    Device::Copy(picture.Target(), target ? target->Target() : ScreenTarget(), target ? target->Size() : Screen::Size(), place);
}

void Graphics::Clear(RenderTexture* destination, const Color& color) {
    SetTarget(destination);
    Device::Clear(color);
}

RenderTexture& Graphics::TakeTemporary(Vector2Int size, int depthBits, PixelFormat format, std::source_location taker) {
    auto fits = [&](const Temporary& held) {
        return !held.isTaken && held.texture->Size() == size && held.texture->DepthBits() == depthBits && held.format == format;
    };
    auto found = std::find_if(temporaries.begin(), temporaries.end(), fits);
    if (found == temporaries.end()) {
        temporaries.push_back({std::make_unique<RenderTexture>(size, depthBits, TextureOptions{.format = format}), format});
        found = std::prev(temporaries.end());
    }
    found->isTaken = true;
    found->frame = Time::Frame();
    found->taker = taker;
    return *found->texture;
}

void Graphics::GiveBack(RenderTexture& texture) {
    for (Temporary& held : temporaries)
        if (held.texture.get() == &texture) held.isTaken = held.isReported = held.isKept = false, held.frame = Time::Frame();
}

RenderTexture& Graphics::Keep(RenderTexture& texture) {
    for (Temporary& held : temporaries)
        if (held.texture.get() == &texture) held.isKept = true;
    return texture;
}

int Graphics::TemporariesInUse() {
    return static_cast<int>(std::count_if(temporaries.begin(), temporaries.end(), [](const Temporary& held) { return held.isTaken; }));
}

void Graphics::TidyTemporaries() {
    for (Temporary& held : temporaries) {
        if (!held.isTaken || held.isReported || held.isKept || Time::Frame() - held.frame <= LONGEST_USE) continue;
        held.isReported = true;
        LogWarning("a temporary texture was never given back; it was taken at {}:{}", held.taker.file_name(), held.taker.line());
    }
    // Textures that nobody takes again are freed: after a change of the window's size, those of the old size never fit.
    std::erase_if(temporaries, [](const Temporary& held) { return !held.isTaken && Time::Frame() - held.frame > LONGEST_USE * 10; });
}

void Graphics::DropTemporaries() {
    temporaries.clear();
    innerScreen.reset();
}

// --- The window ----------------------------------------------------------------------------------------------------

void Graphics::BeginWindow(Vector2Int size) {
    windowSize = size;
    if (size == Screen::Size()) innerScreen.reset();
    else if (!innerScreen || innerScreen->Size() != Screen::Size()) innerScreen = std::make_unique<RenderTexture>(Screen::Size(), 24);
}

void Graphics::EndWindow(const Color& frame) {
    if (!innerScreen) return;
    Device::UseTarget({});
    Device::Clear(frame);
    Vector2Int margin = windowSize - innerScreen->Size();
    Device::Copy(innerScreen->Target(), {}, innerScreen->Size(), {}, {margin.x / 2, margin.y / 2});
}

// --- Command lists -------------------------------------------------------------------------------------------------

RenderTexture* CommandList::Find(const Place& place) const {
    if (!place.isTemporary) return place.texture.Get();
    auto found = temporaries_.find(place.temporary);
    return found == temporaries_.end() ? nullptr : found->second;
}

void CommandList::TakeTemporary(int id, Vector2Int size, int depthBits, std::source_location taker) {
    commands_.push_back([=, this] { temporaries_[id] = &Graphics::TakeTemporary(size, depthBits, PixelFormat::Rgba, taker); });
}

void CommandList::GiveBack(int id) {
    commands_.push_back([this, id] {
        if (RenderTexture* texture = Find(id)) Graphics::GiveBack(*texture);
        temporaries_.erase(id);
    });
}

void CommandList::Copy(Place from, Place to, Vector2 scale, Vector2 offset) {
    commands_.push_back([=, this] {
        RenderTexture *source = Find(from), *destination = Find(to);
        if (!source || !destination) return;
        Graphics::SetTarget(destination);
        DrawWhole(*source, RenderSystem::Get().CopyMaterial(), 0, {offset.x, offset.y, scale.x, scale.y});
    });
}

void CommandList::CopyScreen(Place to, Vector2 scale, Vector2 offset) {
    commands_.push_back([=, this] {
        RenderTexture* destination = Find(to);
        if (!destination) return;
        // The screen itself cannot be read as a texture.
        RenderTexture& copy = Graphics::TakeTemporary(screen_ ? screen_->Size() : Screen::Size());
        Graphics::Copy(screen_.Get(), copy);
        Graphics::SetTarget(destination);
        DrawWhole(copy, RenderSystem::Get().CopyMaterial(), 0, {offset.x, offset.y, scale.x, scale.y});
        Graphics::GiveBack(copy);
    });
}

void CommandList::Draw(Place from, Place to, const Material& material, int pass) {
    commands_.push_back([=, this, material = Ref<const Material>(&material)] {
        RenderTexture *source = Find(from), *destination = Find(to);
        if (source && destination && material) Graphics::Blit(*source, destination, material.Get(), pass);
    });
}

void CommandList::Run() {
    screen_ = Graphics::Target();
    for (const auto& command : commands_) command();
    Graphics::SetTarget(screen_.Get());
}

}  // namespace engine
