// Where a sprite lies in a texture of the dynamic atlas, and the measures that a picture needs to draw it from there.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct FSpriteInfo {
    int atlasID = 0, rectangleID = 0;  ///< 0 if the sprite isn't packed
    engine::Vector2 spriteSize;        ///< pixels
    /// In texture coordinates from 0 to 1: left, bottom, right, top. `innerUV` leaves the border out.
    engine::Vector4 outerUV, innerUV;
    engine::Vector4 padding, border;
    bool hasBorder = false;

    bool IsPacked() const { return atlasID != 0 && rectangleID != 0; }
    void ClearID() { atlasID = rectangleID = 0; }
};

}  // namespace Lumora
