// A picture: a part of a texture, with its pivot, its size in the world and the borders that stretch.
//
// Sprites come from the atlas that the content baker packs; `Load<Sprite>("bricks/simple")` finds them by their path below
// content/art. The atlas index, content/atlas/index.json, is a list of pages and of these entries.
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
    Rect rect;        ///< pixels of the page, from its lower left corner; transparent edges are cut off
    Vector4 padding;  ///< what was cut off: left, bottom, right, top
    Vector2 pivot{0.5f, 0.5f};  ///< share of the whole picture
    Vector4 border;   ///< left, bottom, right, top: kept unstretched when sliced
    float pixelsPerUnit = 100;
    std::vector<Vector2> outline;  ///< around what is visible, on request: shares of the whole picture, convex
    FIELDS(name, page, rect, padding, pivot, border, pixelsPerUnit, outline)
};

struct SpriteIndex {
    std::vector<std::string> pages;
    std::vector<SpriteEntry> sprites;
    int glyphPage = -1;  ///< the page with room for glyphs; -1: none has
    Rect glyphArea;      ///< there, in pixels from its upper left corner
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

/// Asks for an atlas that a sprite refers to and that is not loaded: its name, and whom to give it to. All atlases are ready at
/// the start, so it is never raised.
extern Signal<const std::string&, const std::function<void(Asset*)>&> onAtlasRequested;

/// The atlas page where glyphs may be drawn, with its free area in pixels from the upper left corner; null when there is none.
Texture* GlyphPage(Vector2Int& place, Vector2Int& size);
/// At the engine's end.
void ForgetAtlas();

/// A part of a sprite as a sprite of its own; places in pixels of the whole picture, from its lower left corner.
std::unique_ptr<Sprite> CutSprite(const Sprite& sprite, const Rect& part);

}  // namespace engine
