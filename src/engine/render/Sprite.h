// A picture to be drawn: a part of a texture, with its pivot, its size in the world, and the border that isn't stretched when the rest is.
//
// Sprites come from the atlas that the content baker packs; `Load<Sprite>("bricks/simple")` finds them by their path below content/art. The atlas has
// an index, content/atlas/index.json: a `SpriteIndex` with its pages and a `SpriteEntry` for each sprite.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/render/Texture.h"

namespace engine {

struct SpriteEntry {
    std::string name;
    int page = 0;
    Rect rect;  ///< the sprite's area on its atlas page, without transparent edges, in pixels from the page's lower left corner
    Vector4 padding;  ///< width in pixels of the transparent edges that were cut off: left, bottom, right, top
    Vector2 pivot{0.5f, 0.5f};  ///< from 0, 0 at the picture's lower left corner to 1, 1 at the upper right one
    Vector4 border;  ///< width in pixels of the parts that aren't stretched when the sprite is drawn sliced: left, bottom, right, top
    float pixelsPerUnit = 100;
    /// Corners of a convex polygon around the visible part, from 0, 0 to 1, 1 over the whole picture. Empty for most sprites: the content baker
    /// stores it only if the picture's drawing has the attribute data-outline.
    std::vector<Vector2> outline;
    bool isOpaque = false;  ///< true: no pixel of the whole picture is transparent, not even partly
    FIELDS(name, page, rect, padding, pivot, border, pixelsPerUnit, outline, isOpaque)
};

struct SpriteIndex {
    std::vector<std::string> pages;
    std::vector<SpriteEntry> sprites;
    int glyphPage = -1;  ///< index of the atlas page with free space, where fonts store the letters of texts while the game runs; -1: none
    Rect glyphArea;  ///< the free space on an atlas page where fonts store the letters of texts, in pixels from the upper left corner
    FIELDS(pages, sprites, glyphPage, glyphArea)
};

class Sprite final : public Asset {
public:
    Sprite(AssetRef<Texture> texture, const SpriteEntry& entry);

    const std::string& Name() const { return entry_.name; }
    Texture& GetTexture() const { return *texture_; }
    /// Returns the size of the whole picture in pixels, including the transparent edges that were cut off.
    Vector2 PixelSize() const { return size_; }
    Vector2 UnitSize() const { return size_ / entry_.pixelsPerUnit; }
    float PixelsPerUnit() const { return entry_.pixelsPerUnit; }
    Vector2 Pivot() const { return entry_.pivot; }
    const Vector4& Border() const { return entry_.border; }
    const Vector4& Padding() const { return entry_.padding; }
    bool HasBorder() const { return !(entry_.border == Vector4()); }
    /// Returns a polygon around the visible part, from 0, 0 to 1, 1 over the whole picture; empty for most sprites.
    const std::vector<Vector2>& Outline() const { return entry_.outline; }
    bool IsOpaque() const { return entry_.isOpaque; }
    const Rect& OuterUv() const { return outerUv_; }  ///< the part of the texture that the sprite shows, from 0 to 1
    const Rect& InnerUv() const { return innerUv_; }  ///< the part of the texture inside the sprite's `Border`, from 0 to 1

    /// Returns a plain white sprite that is one unit wide.
    static Sprite& White();

private:
    AssetRef<Texture> texture_;
    SpriteEntry entry_;
    Vector2 size_;
    Rect outerUv_, innerUv_;
};

/// Meant to ask for a sprite atlas that isn't loaded yet: passes the name of the atlas, and a callback that takes the loaded atlas. The engine never
/// raises it, because it loads the atlas by itself.
extern Signal<const std::string&, const std::function<void(Asset*)>&> onAtlasRequested;

/// Returns the atlas page with free space where fonts store the letters of texts; null if there is none. `place` and `size` are set to this space,
/// in pixels from the page's upper left corner.
Texture* GlyphPage(Vector2Int& place, Vector2Int& size);
/// Frees the index of the sprite atlas. Called when the engine ends.
void ForgetAtlas();

/// Returns a part of a sprite as a new sprite; null if only transparent edges lie there. `part` is in pixels of the whole picture, from its lower
/// left corner.
std::unique_ptr<Sprite> CutSprite(const Sprite& sprite, const Rect& part);

}  // namespace engine
