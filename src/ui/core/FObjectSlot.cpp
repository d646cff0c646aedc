#include "ui/core/FObjectSlot.h"

namespace Lumora {

FObjectSlot::FObjectSlot(engine::Handled* thing)
    : sprite(dynamic_cast<engine::Sprite*>(thing)), material(dynamic_cast<engine::Material*>(thing)), font(dynamic_cast<engine::Font*>(thing)) {
    if (!sprite && !material && !font) object = thing;
}

engine::Handled* FObjectSlot::Thing() const {
    if (object) return object.Get();
    if (sprite) return sprite.Get();
    if (material) return material.Get();
    return font.Get();
}

}  // namespace Lumora
