// Fonts at any size, and the atlas that their glyphs are drawn into.
//
// Glyphs share the texture of the interface's sprites when the content has room for them there, so that texts and pictures join
// into one draw.
#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/AssetRef.h"
#include "engine/base/Signal.h"
#include "engine/render/Texture.h"

namespace engine {

/// One glyph at one size: where it lies in the texture and around the pen. Pixels, y upwards.
struct Glyph {
    Rect uv;
    Vector2 offset;  ///< from the pen on the baseline to the lower left corner
    Vector2 size;    ///< zero for white space
};

struct FontMetrics {
    float ascent = 0, descent = 0, lineHeight = 0;  ///< of one size, in pixels; descent is positive
};

class Font final : public Asset {
public:
    /// Throws `DataError` when the file is no font. Glyphs of a fixed size are drawn at that size only, and scaled.
    Font(std::string fileContent, std::vector<AssetRef<Font>> fallbacks, const std::string& source, int fixedSize = 0);
    ~Font() override;

    /// `edge` is the width of an outline in pixels, 0 for the plain glyph. Characters that this font lacks come from its
    /// fallbacks. What finds no room in the texture is empty.
    const Glyph& GetGlyph(char32_t character, int pixelSize, float edge = 0);
    /// How far the pen goes, as in every layout. Draws nothing. A tab is four spaces, other control characters are nothing.
    float Advance(char32_t character, int pixelSize, bool isBold = false);
    float Kerning(char32_t left, char32_t right, int pixelSize);
    /// Whether a glyph or white space stands for it, here or in a fallback. Control characters have none.
    bool Has(char32_t character);
    FontMetrics Metrics(int pixelSize) const;
    int FixedSize() const { return fixedSize_; }  ///< 0: any size

    /// Bold letters have an outline of this share of their size, and as much more room.
    static constexpr float BOLD = 0.03f;

    /// The texture of every glyph of every font.
    static Texture& GlyphTexture();
    /// Another number whenever glyphs have moved: places in the texture from before mean nothing any more.
    static int GlyphsVersion();
    static int GlyphCount();  ///< how many were asked for since then
    /// Glyphs have moved: every text of this font builds anew. Raised between frames, never while texts are laid out.
    static Signal<Font*> onTextureRebuilt;
    /// By the engine, at the start of a frame: makes room when the atlas was full.
    static void MakeRoomIfFull();
    static void DropGlyphs();

private:
    struct Face;
    /// Which face draws a character, and how wide.
    struct Source {
        Face* face;
        uint32_t index;
        float advance;  ///< of size 1
        bool isDrawn;
    };
    const Source& Find(char32_t character);
    Source Look(char32_t character) const;
    Glyph Draw(const Source& source, int pixelSize, float edge);

    std::unique_ptr<Face> face_;
    std::vector<AssetRef<Font>> fallbacks_;
    int fixedSize_;
    std::unordered_map<char32_t, Source> sources_;
    std::set<int> refusedSizes_;  ///< told once
};

}  // namespace engine
