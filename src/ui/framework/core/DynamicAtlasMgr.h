// Copies pictures that come singly into shared textures while the game runs, so that what shows them is drawn together. The game's own
// sprites share pages from the start and need none of this.
#pragma once

#include "engine/render/Sprite.h"
#include "ui/framework/core/FSpriteInfo.h"

namespace Lumora {

class DynamicAtlasMgr {
public:
    /// `id` names the atlas (one for each canvas), `rectangleID` the sprite within it: those who show the same one share its place.
    /// Null, and an empty info, when the sprite is too large; else the page that holds it, until `RemoveFromDynamicAtlas`.
    static engine::Texture* TryAddToDynamicAtlas(int id, int rectangleID, const engine::Sprite& sprite, FSpriteInfo& spriteInfo);
    /// False when it was not packed. Clears the info's ids in any case.
    static bool RemoveFromDynamicAtlas(FSpriteInfo& spriteInfo);
};

}  // namespace Lumora
