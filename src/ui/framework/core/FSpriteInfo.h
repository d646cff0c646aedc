// Where the copy of a sprite lies in a dynamic atlas (DynamicAtlasMgr.h), and the sizes that `UImage` needs to draw it from there.
#pragma once

#include "engine/base/Math.h"

namespace Lumora {

struct FSpriteInfo {
    int atlasID = 0, rectangleID = 0;  ///< ids of the atlas and of the sprite in it; 0 if the sprite isn't in an atlas
    engine::Vector2 spriteSize;  ///< size of the sprite in pixels
    /// The sprite's area in the atlas, in texture coordinates from 0 to 1: left, bottom, right, top. `innerUV` leaves out the sprite's border.
    engine::Vector4 outerUV, innerUV;
    engine::Vector4 padding, border;
    bool hasBorder = false;

    bool IsPacked() const { return atlasID != 0 && rectangleID != 0; }
    void ClearID() { atlasID = rectangleID = 0; }
};

}  // namespace Lumora
