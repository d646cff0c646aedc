#include "engine/render/PropertyBlock.h"

namespace engine {

void PropertyBlock::Clear() {
    numbers_.clear();
    textures_.clear();
}

const Vector4* PropertyBlock::FindNumbers(int property) const {
    auto found = numbers_.find(property);
    return found == numbers_.end() ? nullptr : &found->second;
}

Texture* PropertyBlock::FindTexture(int property) const {
    auto found = textures_.find(property);
    return found == textures_.end() ? nullptr : found->second.Get();
}

}  // namespace engine
