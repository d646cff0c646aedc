#include "engine/render/Backdrop.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

REGISTER_COMPONENT(Backdrop)

namespace {

constexpr int64_t FRAMES_UNTIL_REPAINT = 60;  // some drivers lose what was drawn into a texture while the computer sleeps
constexpr float RIM = 0.04f;  // the margin on each side, as a share of the screen's larger side

int RimOf(Vector2Int screen) { return static_cast<int>(RIM * static_cast<float>(std::max(screen.x, screen.y))); }

/// Returns the part of the world that an orthographic camera sees if it isn't rotated.
Rect ViewOf(const Camera& camera) {
    Vector2 middle = camera.GetTransform().Position().XY(), half(camera.size * camera.Aspect(), camera.size);
    return {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y};
}

bool IsWithin(const Rect& part, const Rect& whole) {
    return part.x >= whole.x && part.y >= whole.y && part.Right() <= whole.Right() && part.Top() <= whole.Top();
}

/// One flat picture is right only for an orthographic camera that isn't rotated, and that doesn't draw over another camera's picture.
bool CanShow(const Camera* camera) { return camera && camera->isOrthographic && camera->clears && camera->GetTransform().Rotation() == Quaternion(); }

}  // namespace

void Backdrop::OnEnabled() {
    Renderer::OnEnabled();
    RenderSystem::Get().Add(*this);
}

void Backdrop::OnDisabled() {
    Take({});
    RenderSystem::Get().Remove(*this);
    Renderer::OnDisabled();
}

std::vector<Renderer*> Backdrop::FindSprites() const {
    std::vector<Renderer*> found;
    for (Renderer* renderer : GetObject().GetAllInChildren<Renderer>()) {
        bool isOurs = renderer != this && renderer->IsEnabled() && renderer->sortingLayer == sortingLayer && renderer->order >= order &&
                      renderer->order <= lastOrder && renderer->GetObject().LayerNumber() == GetObject().LayerNumber();
        if (!isOurs) continue;
        if (!dynamic_cast<SpriteRenderer*>(renderer) || renderer->SharedMaterial()) return {};
        found.push_back(renderer);
    }
    return found;
}

void Backdrop::Take(const std::vector<Renderer*>& sprites) {
    for (const Ref<Renderer>& sprite : taken_)
        if (sprite) sprite->isInBackdrop_ = false;
    taken_.assign(sprites.begin(), sprites.end());
    for (Renderer* sprite : sprites) sprite->isInBackdrop_ = true;
}

void Backdrop::Refresh() {
    const Camera* camera = Camera::Main();
    auto sprites = CanShow(camera) ? FindSprites() : std::vector<Renderer*>();
    Take(sprites);
    if (sprites.empty()) return picture_.reset();

    std::vector<Look> looks;
    for (Renderer* renderer : sprites) {
        auto& sprite = static_cast<SpriteRenderer&>(*renderer);
        looks.push_back({sprite.InstanceId(), sprite.GetTransform().Version(), sprite.sprite.Get(), sprite.color, sprite.flipX, sprite.flipY,
                         sprite.drawMode, sprite.size, sprite.order});
    }
    Rect view = ViewOf(*camera);
    bool isResting = view == std::exchange(lastView_, view);
    // While the camera moves, the old picture is good enough. When it rests, the picture is painted for exactly this view, pixel by pixel.
    bool isSharp = view == paintedFor_ || !isResting;
    bool isRecent = Time::Frame() - paintedIn_ < FRAMES_UNTIL_REPAINT;
    if (picture_ && looks == looks_ && isSharp && isRecent && IsWithin(view, area_)) return;
    looks_ = std::move(looks);
    paintedFor_ = view;
    paintedIn_ = Time::Frame();
    Paint(sprites, *camera);
}

void Backdrop::Paint(const std::vector<Renderer*>& sprites, const Camera& camera) {
    Vector2Int screen = camera.PixelSize();
    int rim = RimOf(screen);
    Vector2Int size{screen.x + 2 * rim, screen.y + 2 * rim};
    if (!picture_ || !(picture_->Size() == size)) picture_ = std::make_unique<RenderTexture>(size, 0);
    float margin = static_cast<float>(rim) * paintedFor_.height / static_cast<float>(screen.y);
    area_ = {paintedFor_.x - margin, paintedFor_.y - margin, paintedFor_.width + 2 * margin, paintedFor_.height + 2 * margin};

    Graphics::Clear(picture_.get(), camera.clearColor);
    RenderSystem::Get().DrawInOrder(sprites, Matrix4::Orthographic(area_.x, area_.Right(), area_.y, area_.Top(), -1000, 1000), camera);
}

void Backdrop::Draw(Batcher& batcher, const Camera& camera) {
    if (!picture_) return;
    int rim = RimOf(camera.PixelSize());
    if (ViewOf(camera) == paintedFor_ && picture_->Size() == camera.PixelSize() + Vector2Int{2 * rim, 2 * rim}) {
        batcher.Flush();
        return Graphics::Cover(*picture_, {rim, rim});
    }
    batcher.Use(RenderSystem::Get().CopyMaterial(), *picture_);
    Vertex* corner = batcher.AddQuad();
    for (Vector2 at : {Vector2(0, 0), {1, 0}, {1, 1}, {0, 1}})
        *corner++ = {{area_.x + at.x * area_.width, area_.y + at.y * area_.height}, {255, 255, 255, 255}, at};
}

}  // namespace engine
