#include "ui/drawables/URound.h"

#include <algorithm>
#include <array>

#include "engine/scene/ClassRegistry.h"
#include "ui/core/Defines.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/PictureShapes.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/URawImage.h"

using engine::Rect, engine::Vector4;

namespace Lumora {

REGISTER_COMPONENT(URound)

URound::URound() : UMaterialEffect(MaterialLibrary::M_ROUND) {}

void URound::SetAutoRound(bool isOn) {
    if (SetProperty(autoRound_, isOn)) MarkDirty();
}
void URound::SetRound(const Vector4& radii) {
    if (SetProperty(round_, radii)) MarkDirty();
}
void URound::SetBorderWidth(float width) {
    if (SetProperty(borderWidth_, width)) MarkDirty();
}
void URound::SetFallOffDistance(float distance) {
    if (SetProperty(fallOffDistance_, distance)) MarkDirty();
}

void URound::OnEnabled() {
    UMaterialEffect::OnEnabled();
    auto* image = dynamic_cast<UImage*>(Graphic());
    if (!image) return;
    image->SetForceRenderWhite(true);
    if (!image->GetSprite()) image->SetSprite(&Defines::WhiteSprite());
}

Vector4 URound::FittedRadii(const Rect& area) const {
    if (autoRound_) {
        float radius = std::min(area.width, area.height) / 2;
        return {radius, radius, radius, radius};
    }
    auto [a, b, c, d] = std::array{std::max(round_.x, 0.0f), std::max(round_.y, 0.0f), std::max(round_.z, 0.0f), std::max(round_.w, 0.0f)};
    float share = 1;
    auto fit = [&share](float size, float radii) {
        if (radii > size) share = std::min(share, size / radii);
    };
    fit(area.width, a + b);
    fit(area.width, c + d);
    fit(area.height, a + d);
    fit(area.height, b + c);
    return {a * share, b * share, c * share, d * share};
}

/// Stores the settings in the vertices, in the form that Round.glsl describes.
void URound::ModifyMesh(VertexHelper& mesh) {
    if (!IsActiveAndEnabled() || !Graphic()) return;
    Rect area = Graphic()->GetPixelAdjustedRect();
    Vector4 uv{0, 0, 1, 1};
    Vector2 size;  // size in pixels of a picture that keeps its proportions; zero if it is stretched over the rectangle
    if (auto* image = dynamic_cast<UImage*>(Graphic())) {
        uv = image->OuterUv();
        bool isStretched = image->DrawType() == EDrawType::Sliced || image->DrawType() == EDrawType::Tiled;
        if (image->PreserveAspect() && !isStretched && image->GetSprite()) size = image->GetSprite()->PixelSize();
    } else if (auto* raw = dynamic_cast<URawImage*>(Graphic())) {
        const Rect& part = raw->UvRect();
        uv = {part.x, part.y, part.Right(), part.Top()};
        if (raw->PreserveAspect()) size = {static_cast<float>(raw->MainTexture()->Width()), static_cast<float>(raw->MainTexture()->Height())};
    }
    FitAspect(area, size, Graphic()->GetRectTransform()->Pivot());
    float width = uv.z - uv.x, height = uv.w - uv.y;
    if (area.width <= 0 || area.height <= 0 || width <= 0 || height <= 0) return;

    float edge = std::max(fallOffDistance_, 0.0f);
    float border = borderWidth_ > 0 ? borderWidth_ : std::max(std::min(area.width, area.height), 1.0f);
    Vector4 shape{area.width + edge, area.height + edge, border, engine::Clamp(1 / std::max(edge, 0.001f), 1.0f / 2048, 2048.0f)},
        radii = FittedRadii(area);
    for (int i = 0; i < mesh.CurrentVertCount(); ++i) {
        UIVertex corner = mesh.GetUIVertex(i);
        corner.position += engine::Vector3(((corner.uv0.x - uv.x) / width - 0.5f) * edge, ((corner.uv0.y - uv.y) / height - 0.5f) * edge);
        corner.uv1 = shape;
        corner.uv2 = radii;
        corner.uv3 = uv;
        mesh.SetUIVertex(corner, i);
    }
}

}  // namespace Lumora
