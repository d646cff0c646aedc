// Copies single sprites into shared textures at run time, so that the widgets that show them can be drawn in one batch. Sprites of the game's
// own content share textures from the start and don't need it.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/core/FSpriteInfo.h"

namespace Lumora {

class DynamicAtlasMgr {
public:
    /// Copies a sprite into the atlas `id` and returns the texture that holds the copy. Each canvas has an atlas of its own. `spriteInfo` is set to
    /// the place of the copy. Calls with the same `rectangleID` share one copy, which stays until `RemoveFromDynamicAtlas` was called once for each
    /// of them. Returns null if the sprite is larger than `UIConfig::spriteSizeLimit`, or if its width or height is 2 pixels or less.
    static engine::Texture* TryAddToDynamicAtlas(int id, int rectangleID, const engine::Sprite& sprite, FSpriteInfo& spriteInfo);
    /// Gives up one use of a sprite's copy in an atlas; the last one frees the copy. Returns false if the sprite isn't in an atlas. Sets the ids in
    /// `spriteInfo` to 0 in any case.
    static bool RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo);
};

}  // namespace Lumora
