// Fonts at any size, and the atlas that their glyphs are drawn into.
//
// Characters that a font lacks are taken from its fallback fonts, which are loaded when they are first needed. Their glyphs are moved to the font's
// baseline, so that letters of several fonts stand on one line.
//
// If the sprites' texture has room for glyphs, they are drawn into it: texts and pictures then share a draw call.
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

/// What content/fonts/<name>.json holds.
struct FontSettings {
    std::string file;                    ///< "fonts/display.ttf"
    std::vector<std::string> fallbacks;  ///< names of fonts; one that is called like the player's language, as "ja", comes first
    int fixedSize = 0;                   ///< glyphs are drawn at this size only, and scaled; 0: any size
    float weight = 0;                    ///< makes thin letters bolder: by so much on each side, as a share of their size
    float baseline = 0;                  ///< how high letters stand above their line, as a share of their size; may be negative
    std::string left;                    ///< characters to be moved to the left of their square, where readers expect them: "，"
    FIELDS(file, fallbacks, fixedSize, weight, baseline, left)
};

class Font final : public Asset {
public:
    /// Throws `DataError` if the file isn't a font.
    Font(std::string fileContent, FontSettings settings, const std::string& source);
    ~Font() override;

    /// Returns a glyph, and draws it into the texture if it isn't there yet. `edge` is the width of an outline in pixels, 0 for the plain
    /// glyph. If the texture has no room, the glyph is empty.
    const Glyph& GetGlyph(char32_t character, int pixelSize, float edge = 0);
    /// Returns how far a character moves the pen, in pixels. Draws nothing. A tab counts as four spaces, other control characters as 0.
    float Advance(char32_t character, int pixelSize, bool isBold = false);
    float Kerning(char32_t left, char32_t right, int pixelSize);
    /// Returns whether this font or a fallback can show a character. White space counts as shown, control characters don't.
    bool Has(char32_t character);
    FontMetrics Metrics(int pixelSize) const;
    int FixedSize() const { return settings_.fixedSize; }

    /// Sets the language that the player reads, for the choice of fallbacks: Chinese and Japanese write the same characters differently. All
    /// glyphs are drawn again.
    static void SetLanguage(std::string_view locale);

    /// Bold letters are drawn with an outline of this share of their size, and are wider by as much.
    static constexpr float BOLD = 0.03f;

    /// Returns the texture that holds the glyphs of all fonts.
    static Texture& GlyphTexture();
    /// Returns a number that changes whenever the texture was emptied. Glyphs that were fetched before are then invalid.
    static int GlyphsVersion();
    static int GlyphCount();  ///< how many were fetched since the texture was emptied
    /// Raised for each font when the texture was emptied: all texts of that font have to be built again. Never raised while texts are laid out.
    static Signal<Font*> onTextureRebuilt;
    /// Called by the engine at the start of each frame: empties the texture if a glyph has found no room in it.
    static void MakeRoomIfFull();
    static void DropGlyphs();  ///< called when the engine ends

private:
    static void EmptyAtlas();
    struct Face;
    /// Where the glyph of a character comes from, and how wide it is.
    struct Source {
        const Font* font;
        uint32_t index;
        float advance;  ///< at the font size 1
        bool isDrawn;  ///< false for white space
        bool isMissing = false;          ///< no font has it: a box is shown instead
        const Font* markFont = nullptr;  ///< the font of a separate accent: "É" may be one font's "E" with the accent of another; else null
        uint32_t mark = 0;
        float shift = 0;  ///< to the right, at the font size 1
    };
    const Source& Find(char32_t character);
    Source Look(char32_t character);
    std::optional<Source> OwnGlyph(char32_t character) const;
    Glyph Draw(const Source& source, int pixelSize, float edge);

    FontSettings settings_;
    std::unique_ptr<Face> face_;
    std::vector<AssetRef<Font>> fallbacks_;  ///< in the order of the settings; null until first needed
    std::unordered_map<char32_t, Source> sources_;
    std::set<int> refusedSizes_;  ///< sizes whose glyphs found no room: each one is logged once
};

}  // namespace engine
