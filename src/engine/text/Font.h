// Fonts at any size, and the atlas that their glyphs are drawn into.
//
// What a font lacks comes from its fallbacks, which are loaded when the first letter asks for them. They are brought to its baseline, so that
// letters of several fonts stand on one line.
//
// Glyphs share the texture of the interface's sprites when the content has room for them there, so that texts and pictures join
// into one draw.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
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

/// content/fonts/<name>.json
struct FontSettings {
    std::string file;                    ///< "fonts/display.ttf"
    std::vector<std::string> fallbacks;  ///< one that is called like the player's language, "ja", comes before the others
    int fixedSize = 0;                   ///< glyphs are drawn at this size only, and scaled; 0: any size
    float weight = 0;                    ///< makes thin letters bolder: by so much on each side, as a share of their size
    float baseline = 0;                  ///< where letters stand, as a share of their size: below 0 when they hang below their line
    std::string left;                    ///< signs that the file has in the middle of their square, and readers expect at its left: "，"
    FIELDS(file, fallbacks, fixedSize, weight, baseline, left)
};

class Font final : public Asset {
public:
    /// Throws `DataError` when the file is no font.
    Font(std::string fileContent, FontSettings settings, const std::string& source);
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
    int FixedSize() const { return settings_.fixedSize; }

    /// What the player reads: Chinese and Japanese write the same characters differently.
    static void SetLanguage(std::string_view locale);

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
    static void EmptyAtlas();
    struct Face;
    /// Which face draws a character, and how wide.
    struct Source {
        const Font* font;
        uint32_t index;
        float advance;  ///< of size 1
        bool isDrawn;
        bool isMissing = false;          ///< a box stands for it
        const Font* markFont = nullptr;  ///< "É" may be one font's "E" with another's accent
        uint32_t mark = 0;
        float shift = 0;  ///< to the right, of size 1
    };
    const Source& Find(char32_t character);
    Source Look(char32_t character);
    std::optional<Source> OwnGlyph(char32_t character) const;
    Glyph Draw(const Source& source, int pixelSize, float edge);

    FontSettings settings_;
    std::unique_ptr<Face> face_;
    std::vector<AssetRef<Font>> fallbacks_;  ///< those that were asked so far, in the order of the settings
    std::unordered_map<char32_t, Source> sources_;
    std::set<int> refusedSizes_;  ///< told once
};

}  // namespace engine
