// Where the copy of a sprite lies in a dynamic atlas (DynamicAtlasMgr.h), and the sizes that `UImage` needs to draw it from there.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct FSpriteInfo {
    int atlasID = 0, rectangleID = 0;  ///< ids of the dynamic atlas and of the sprite in it; 0: not in a dynamic atlas
    engine::Vector2 spriteSize;  ///< size of the sprite in pixels, including the transparent edges that were cut off
    /// The sprite's area in the atlas, in texture coordinates from 0 to 1: left, bottom, right, top. `innerUV` leaves out the sprite's border.
    engine::Vector4 outerUV, innerUV;
    engine::Vector4 padding, border;
    bool hasBorder = false;

    bool IsPacked() const { return atlasID != 0 && rectangleID != 0; }
    void ClearID() { atlasID = rectangleID = 0; }
};

}  // namespace Lumora
