#include "engine/canvas/CanvasRenderer.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"

namespace engine {

REGISTER_COMPONENT(CanvasRenderer)

void CanvasRenderer::Tell() {
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (Canvas* canvas = rect ? rect->GetCanvas() : nullptr) canvas->MarkChanged();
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
void CanvasRenderer::Clear() {
    if (mesh_.IsEmpty()) return;
    mesh_.Clear();
    Tell();
}

int CanvasRenderer::AbsoluteDepth() const {
    auto* rect = dynamic_cast<RectTransform*>(&GetTransform());
    if (Canvas* canvas = rect ? rect->GetCanvas() : nullptr) canvas->Order();
    return IsActiveAndEnabled() ? depth_ : -1;
}

}  // namespace engine
