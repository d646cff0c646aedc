// Values of shader properties that a single renderer uses in place of its material's. The material itself, which others may share, stays unchanged.
//
// Animation clips write them as the field "material._Glow", or one of its numbers as "material._Tint.g".
#pragma once

#include <map>

#include "engine/base/AssetRef.h"
#include "engine/base/Math.h"
#include "engine/render/Texture.h"

namespace engine {

class PropertyBlock {
public:
    bool IsEmpty() const { return numbers_.empty() && textures_.empty(); }
    void Clear();

    void Set(int property, const Vector4& value) { numbers_[property] = value; }
    void Set(int property, float value) { Set(property, Vector4{value, 0, 0, 0}); }
    void Set(int property, Texture* texture) { textures_[property] = texture; }

    /// Returns the value that this block sets for a shader property; null if it sets none.
    const Vector4* FindNumbers(int property) const;
    Texture* FindTexture(int property) const;

private:
    std::map<int, Vector4> numbers_;
    std::map<int, AssetRef<Texture>> textures_;
};

}  // namespace engine
