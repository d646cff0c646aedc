#include "engine/canvas/CanvasRenderer.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(CanvasRenderer)

Canvas* CanvasRenderer::GetCanvas() const {
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    return rect ? rect->GetCanvas() : nullptr;
}

void CanvasRenderer::Tell() {
    if (Canvas* canvas = GetCanvas()) canvas->MarkChanged();
}

void CanvasRenderer::OnEnabled() {
    Canvas* canvas = GetCanvas();
    if (canvas && !canvas->IsEnabled()) canvas->RefreshCanvasesBelow();  // it was disabled while its object was inactive, when nobody below was told
    else if (canvas) canvas->MarkOrderChanged();
}
void CanvasRenderer::OnDisabled() {
    if (Canvas* canvas = GetCanvas()) canvas->MarkOrderChanged();
}

void CanvasRenderer::SetMesh(const Mesh& mesh) {
    mesh_ = mesh;
    Tell();
}
void CanvasRenderer::SetMaterial(Material* material) {
    if (material_ == material) return;
    material_ = material;
    Tell();
}
void CanvasRenderer::SetTexture(Texture* texture) {
    if (texture_ == texture) return;
    texture_ = texture;
    Tell();
}
void CanvasRenderer::SetClosingMaterial(Material* material) {
    if (closingMaterial_ == material) return;
    closingMaterial_ = material;
    if (Canvas* canvas = GetCanvas()) canvas->MarkOrderChanged();
}
void CanvasRenderer::SetOpacity(float opacity) {
    if (opacity_ == opacity) return;
    opacity_ = opacity;
    Tell();
}
void CanvasRenderer::SetCulled(bool isCulled) {
    if (isCulled_ == isCulled) return;
    isCulled_ = isCulled;
    Tell();
}
void CanvasRenderer::EnableClipping(const Rect& area) {
    if (clipArea_ == area) return;
    clipArea_ = area;
    Tell();
}
void CanvasRenderer::DisableClipping() {
    if (!clipArea_) return;
    clipArea_.reset();
    Tell();
}
void CanvasRenderer::SetClipSoftness(Vector2 softness) {
    if (clipSoftness_ == softness) return;
    clipSoftness_ = softness;
    Tell();
}

bool CanvasRenderer::HasMovedSinceLastCall() {
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    Rect now = rect ? rect->GetRect() : Rect();
    bool isSame = std::exchange(seenVersion_, GetTransform().Version()) == GetTransform().Version() && seenRect_ == now;
    seenRect_ = now;
    return !isSame;
}

void CanvasRenderer::Clear() {
    if (mesh_.IsEmpty()) return;
    mesh_.Clear();
    Tell();
}

bool CanvasRenderer::IsSolid() const {
    return isOpaque && !material_ && !clipArea_ && mesh_.positions.size() == 4 &&
           std::ranges::all_of(mesh_.colors, [](const Color::Bytes& color) { return color.a == 255; });
}

int CanvasRenderer::AbsoluteDepth() const {
    Canvas* canvas = IsActiveAndEnabled() ? GetCanvas() : nullptr;
    if (!canvas) return -1;
    canvas->Order();
    return depth_;
}

}  // namespace engine
