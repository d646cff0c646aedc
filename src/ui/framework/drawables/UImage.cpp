#include "ui/framework/drawables/UImage.h"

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

void UImage::OnPopulateMesh(VertexHelper& mesh) {
    UMaskableGraphic::OnPopulateMesh(mesh);
    if (!sprite_) return;
    const engine::Rect& uv = sprite_->OuterUv();
    engine::Rect part = emojiMode_ ? emojiRect_ : engine::Rect{0, 0, 1, 1};
    for (engine::Vector4& place : mesh.Streams().uv0)
        place = {uv.x + (part.x + place.x * part.width) * uv.width, uv.y + (part.y + place.y * part.height) * uv.height, 0, 0};
}

}  // namespace Lumora
