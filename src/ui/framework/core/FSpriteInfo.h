// Where a sprite lies in a page of the dynamic atlas, and what its picture needs to know of it.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct FSpriteInfo {
    int atlasID = 0, rectangleID = 0;  ///< 0: not packed
    engine::Vector2 spriteSize;        ///< pixels
    /// Places in the page's texture: left, bottom, right, top.
    engine::Vector4 outerUV, innerUV;
    engine::Vector4 padding, border;
    bool hasBorder = false;

    bool IsPacked() const { return atlasID != 0 && rectangleID != 0; }
    void ClearID() { atlasID = rectangleID = 0; }
};

}  // namespace Lumora
