#include "ui/framework/drawables/URawImage.h"

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(URawImage)

void URawImage::SetTexture(engine::Texture* texture) {
    if (texture_.Get() == texture) return;
    texture_ = texture;
    SetVerticesDirty();
    SetMaterialDirty();
}

}  // namespace Lumora
