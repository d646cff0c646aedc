// A picture: a part of a texture, with its pivot, its size in the world, and the border that keeps its size when the rest is stretched.
//
// Sprites come from the atlas that the content baker packs; `Load<Sprite>("bricks/simple")` finds them by their path below
// content/art. The atlas has an index, content/atlas/index.json: a `SpriteIndex` with its pages and a `SpriteEntry` for each sprite.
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
    Rect rect;        ///< on the page, in pixels from its lower left corner; without the picture's transparent edges
    Vector4 padding;  ///< width of the transparent edges that were cut off: left, bottom, right, top
    Vector2 pivot{0.5f, 0.5f};  ///< share of the whole picture
    Vector4 border;   ///< left, bottom, right, top: the parts that aren't stretched when the sprite is sliced
    float pixelsPerUnit = 100;
    std::vector<Vector2> outline;  ///< convex, around what is visible, in shares of the whole picture; empty unless the drawing asks for it
    FIELDS(name, page, rect, padding, pivot, border, pixelsPerUnit, outline)
};

struct SpriteIndex {
    std::vector<std::string> pages;
    std::vector<SpriteEntry> sprites;
    int glyphPage = -1;  ///< the page with room for glyphs; -1: none has
    Rect glyphArea;      ///< on that page, in pixels from its upper left corner
    FIELDS(pages, sprites, glyphPage, glyphArea)
};

class Sprite final : public Asset {
public:
    Sprite(AssetRef<Texture> texture, const SpriteEntry& entry);

    const std::string& Name() const { return entry_.name; }
    Texture& GetTexture() const { return *texture_; }
    /// Pixels of the whole picture, cut-off edges included.
    Vector2 PixelSize() const { return size_; }
    Vector2 UnitSize() const { return size_ / entry_.pixelsPerUnit; }
    float PixelsPerUnit() const { return entry_.pixelsPerUnit; }
    Vector2 Pivot() const { return entry_.pivot; }
    const Vector4& Border() const { return entry_.border; }
    const Vector4& Padding() const { return entry_.padding; }
    bool HasBorder() const { return !(entry_.border == Vector4()); }
    const std::vector<Vector2>& Outline() const { return entry_.outline; }  ///< mostly empty: see `SpriteEntry`
    /// Lower left corner and size in the texture, 0 to 1: of the picture, and of what lies within its border.
    const Rect& OuterUv() const { return outerUv_; }
    const Rect& InnerUv() const { return innerUv_; }

    /// White, without an edge, one unit wide.
    static Sprite& White();

private:
    AssetRef<Texture> texture_;
    SpriteEntry entry_;
    Vector2 size_;
    Rect outerUv_, innerUv_;
};

/// Asks for an atlas that a sprite needs and that isn't loaded: gives its name, and the callback that takes the atlas. Never raised, since all
/// atlases can be loaded from the start.
extern Signal<const std::string&, const std::function<void(Asset*)>&> onAtlasRequested;

/// The atlas page where glyphs may be drawn, with its free area in pixels from the upper left corner; null when there is none.
Texture* GlyphPage(Vector2Int& place, Vector2Int& size);
/// Called when the engine ends.
void ForgetAtlas();

/// Returns a part of a sprite as a new sprite; null if nothing of the picture lies there. `part` is in pixels of the whole picture, from its lower
/// left corner.
std::unique_ptr<Sprite> CutSprite(const Sprite& sprite, const Rect& part);

}  // namespace engine
