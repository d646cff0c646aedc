#include "ui/framework/drawables/UImage.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"
#include "ui/framework/core/SetPropertyUtility.h"
#include "ui/framework/core/VertexHelper.h"

namespace Lumora {

REGISTER_COMPONENT(UImage)

void UImage::SetSprite(engine::Sprite* sprite) {
    if (sprite_ == sprite) return;
    sprite_ = sprite;
    SetAllDirty();
}

void UImage::SetEmojiRect(const engine::Rect& part) {
    if (SetProperty(emojiRect_, part)) SetVerticesDirty();
}

engine::Texture* UImage::MainTexture() const { return sprite_ ? &sprite_->GetTexture() : UMaskableGraphic::MainTexture(); }

void UImage::SetDrawType(EDrawType type) {
    if (SetProperty(drawType_, type)) SetVerticesDirty();
}
void UImage::SetFillAmount(float amount) {
    if (SetProperty(fillAmount_, engine::Clamp01(amount))) SetVerticesDirty();
}

/// Corners keep their size, as far as there is room for them.
void UImage::AddSlices(VertexHelper& mesh) const {
    const engine::Rect area = GetPixelAdjustedRect();
    const engine::Rect &outer = sprite_->OuterUv(), &inner = sprite_->InnerUv();
    const engine::Vector4& border = sprite_->Border();
    float unit = 100 / sprite_->PixelsPerUnit();
    unit *= std::min({1.0f, area.width / ((border.x + border.z) * unit), area.height / ((border.y + border.w) * unit)});
    const float x[] = {area.x, area.x + border.x * unit, area.Right() - border.z * unit, area.Right()};
    const float y[] = {area.y, area.y + border.y * unit, area.Top() - border.w * unit, area.Top()};
    const float u[] = {outer.x, inner.x, inner.Right(), outer.Right()}, v[] = {outer.y, inner.y, inner.Top(), outer.Top()};
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) {
            mesh.AddVert({x[column], y[row]}, GetColor().ToBytes(), {u[column], v[row], 0, 0});
            int corner = row * 4 + column;
            if (row == 0 || column == 0) continue;
            mesh.AddTriangle(corner - 5, corner - 1, corner);
            mesh.AddTriangle(corner, corner - 4, corner - 5);
        }
}

void UImage::OnPopulateMesh(VertexHelper& mesh) {
    if (sprite_ && drawType_ == EDrawType::Sliced && sprite_->HasBorder()) return AddSlices(mesh);
    UMaskableGraphic::OnPopulateMesh(mesh);
    if (!sprite_) return;
    const engine::Rect& uv = sprite_->OuterUv();
    engine::Rect part = emojiMode_ ? emojiRect_ : engine::Rect{0, 0, 1, 1};
    for (engine::Vector4& place : mesh.Streams().uv0)
        place = {uv.x + (part.x + place.x * part.width) * uv.width, uv.y + (part.y + place.y * part.height) * uv.height, 0, 0};
}

}  // namespace Lumora
