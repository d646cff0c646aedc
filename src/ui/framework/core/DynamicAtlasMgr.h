// Copies single sprites into shared textures at run time, so that the widgets that show them can be drawn in one batch. Sprites of the game's
// own content share textures from the start and don't need it.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/core/FSpriteInfo.h"

namespace Lumora {

class DynamicAtlasMgr {
public:
    /// Puts a sprite into the atlas `id` (each canvas has one), fills `spriteInfo` and returns the texture that holds the copy. `rectangleID`
    /// identifies the sprite: calls with the same one share one place. Returns null if the sprite is larger than `UIConfig::spriteSizeLimit`.
    /// The place stays until each successful call had its `RemoveFromDynamicAtlas`.
    static engine::Texture* TryAddToDynamicAtlas(int id, int rectangleID, const engine::Sprite& sprite, FSpriteInfo& spriteInfo);
    /// Gives up the use of a place. Returns false if the sprite wasn't packed. Clears the ids of `spriteInfo` in any case.
    static bool RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo);
};

}  // namespace Lumora
