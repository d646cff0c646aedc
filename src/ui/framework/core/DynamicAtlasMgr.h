// Copies single sprites into shared textures at run time, so that the widgets that show them can be drawn in one batch. Sprites of the game's
// own content share textures from the start and don't need it.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/core/FSpriteInfo.h"

namespace Lumora {

class DynamicAtlasMgr {
public:
    /// Copies a sprite into the atlas `id` (each canvas has one), fills `spriteInfo` and returns the texture that holds the copy. `rectangleID`
    /// identifies the sprite: calls with the same one share one copy. Returns null if the sprite is larger than `UIConfig::spriteSizeLimit`. The copy
    /// stays until `RemoveFromDynamicAtlas` was called once for each successful call.
    static engine::Texture* TryAddToDynamicAtlas(int id, int rectangleID, const engine::Sprite& sprite, FSpriteInfo& spriteInfo);
    /// Gives up one use of a sprite's copy in the atlas. Returns false if the sprite isn't in an atlas. Clears the ids of `spriteInfo` in any case.
    static bool RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo);
};

}  // namespace Lumora
