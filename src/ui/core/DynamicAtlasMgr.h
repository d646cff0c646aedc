// Copies single sprites into shared textures at run time, so that the widgets that show them can be drawn in one batch. Sprites of the game's
// own content share textures from the start and don't need it.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/core/FSpriteInfo.h"

namespace Lumora {

class DynamicAtlasMgr {
public:
    /// Copies a sprite into an atlas and returns the texture that holds the copy. `id` names the atlas; each canvas has one. `spriteInfo` is set
    /// to the place of the copy. Calls with the same `rectangleID` share one copy, and each of them needs one `RemoveFromDynamicAtlas`. Returns null
    /// if the sprite is larger than `UIConfig::spriteSizeLimit`, or only 1 or 2 pixels wide or high.
    static engine::Texture* TryAddToDynamicAtlas(int id, int rectangleID, const engine::Sprite& sprite, FSpriteInfo& spriteInfo);
    /// Ends one use of a sprite's copy in an atlas. When no use is left, the copy is removed. Sets the ids in `spriteInfo` to 0. Returns false if the
    /// sprite wasn't in an atlas.
    static bool RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo);
};

}  // namespace Lumora
