#include "ui/drawables/URawImage.h"

#include <cmath>

#include "engine/render/Material.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/PictureShapes.h"

namespace Lumora {

REGISTER_COMPONENT(URawImage)

using engine::Texture;

void URawImage::SetTexture(Texture* texture) {
    if (texture_ == texture) return;
    texture_ = texture;
    SetVerticesDirty();
    SetMaterialDirty();
}

Texture* URawImage::MainTexture() const {
    if (texture_) return texture_.Get();
    Texture* own = GetMaterial() ? GetMaterial()->GetTexture("_MainTex") : nullptr;
    return own ? own : DefaultTexture();
}

void URawImage::SetUrlWithCallback(const std::string& url, engine::Callback<> callback) {
    ShowAsset(*this, &URawImage::SetTexture, "Texture", url, std::move(callback));
}

void URawImage::SetForPreview(const std::string& value, const std::string& data) {
    previewUrl = value;
    if (data == "PS_ClearImage") SetTexture(nullptr);
}

void URawImage::OnPopulateMesh(VertexHelper& mesh) {
    mesh.Clear();
    const Texture* shown = MainTexture();
    if (!forceRenderWhite_ && !texture_ && shown == DefaultTexture()) return;
    engine::Rect area = GetPixelAdjustedRect();
    if (preserveAspect_) FitAspect(area, {static_cast<float>(shown->Width()), static_cast<float>(shown->Height())}, GetRectTransform()->Pivot());
    Stretched picture{{area.x, area.y, area.Right(), area.Top()}, {uvRect_.x, uvRect_.y, uvRect_.Right(), uvRect_.Top()}, GetColor().ToBytes()};
    if (drawType_ == EDrawType::Circle) AddCircle(mesh, picture, circleSize_ * picture.ShorterSide() / 2, circleSegments_);
    else AddWhole(mesh, picture, flipType_, mirrorType_);
}

// --- Sizes ---------------------------------------------------------------------------------------------------------

engine::Vector2 URawImage::PixelSize(const Texture& texture) const {
    return {std::nearbyint(static_cast<float>(texture.Width()) * uvRect_.width),
            std::nearbyint(static_cast<float>(texture.Height()) * uvRect_.height)};
}

float URawImage::GetPreferredWidth(float) { return texture_ ? PixelSize(*texture_).x : 0; }
float URawImage::GetPreferredHeight(float) { return texture_ ? PixelSize(*texture_).y : 0; }

void URawImage::SetNativeSize() {
    Vector2 native = PixelSize(*MainTexture());
    engine::Rect area{0, 0, AdaptiveWidth() ? GetTargetWidth(-1) : native.x, AdaptiveHeight() ? GetTargetHeight(-1) : native.y};
    if (preserveAspect_) FitAspect(area, native, GetRectTransform()->Pivot());
    SetSize(area.Size());
}

}  // namespace Lumora
