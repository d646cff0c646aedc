// Fonts at any size, and the atlas that their glyphs are drawn into.
//
// Characters that a font lacks are taken from its fallback fonts, which are loaded when they are first needed. Their glyphs are moved to the font's
// baseline, so that letters of several fonts stand on one line.
//
// If an atlas page of the sprites has room for glyphs, they are drawn into it: texts and sprites can then share a draw call.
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

/// A glyph at one font size: its place in the glyph texture (`uv`), and where to draw it relative to the pen, in pixels with y upwards.
struct Glyph {
    Rect uv;
    Vector2 offset;  ///< from the pen on the baseline to the glyph's lower left corner
    Vector2 size;  ///< width and height; zero for characters that show nothing, such as white space
};

/// The heights of a font's letters and lines in pixels, for the font size that was passed to `Font::Metrics`.
struct FontMetrics {
    float ascent = 0, descent = 0, lineHeight = 0;  ///< `ascent` reaches up from the baseline, `descent` down; both are positive
};

/// The settings of a font, as read from content/fonts/<name>.json.
struct FontSettings {
    std::string file;  ///< path of the font file, such as "fonts/display.ttf"
    /// Names of the fonts for characters that this one lacks. A font named like the player's language, such as "ja", is tried first.
    std::vector<std::string> fallbacks;
    int fixedSize = 0;  ///< if above 0, glyphs are drawn at this font size only, and scaled to others
    float weight = 0;  ///< for fonts that are too thin: makes all letters bolder by this much on each side, as a fraction of the font size
    /// How much too high the letters stand in the font file, as a fraction of the font size; negative if they stand too low. Letters from fallback
    /// fonts are shifted accordingly, so that all letters of a text stand on one line.
    float baseline = 0;
    std::string left;  ///< full-width characters to be drawn at the left of their square, where readers expect them, such as "，"
    FIELDS(file, fallbacks, fixedSize, weight, baseline, left)
};

class Font final : public Asset {
public:
    /// Makes a font from the content of a font file; `source` names it in messages. Throws `DataError` if the file isn't a scalable font.
    Font(std::string fileContent, FontSettings settings, const std::string& source);
    ~Font() override;

    /// Returns the glyph of a character, and draws it into the glyph texture if it isn't there yet. `edge` makes the glyph bolder by this many pixels
    /// on each side, as for outlines. If the texture has no room, the returned glyph is empty.
    const Glyph& GetGlyph(char32_t character, int pixelSize, float edge = 0);
    /// Returns the width of a character in pixels, that is, how far it moves the pen. A tab counts as four spaces, other control characters as 0.
    float Advance(char32_t character, int pixelSize, bool isBold = false);
    /// Returns how much wider the space between two characters is than their widths say, in pixels; mostly negative, as in "To".
    float Kerning(char32_t left, char32_t right, int pixelSize);
    /// Returns whether this font or a fallback can show a character. White space counts as shown, control characters don't.
    bool Has(char32_t character);
    FontMetrics Metrics(int pixelSize) const;
    int FixedSize() const { return settings_.fixedSize; }

    /// Sets the player's language. It decides which fallback font is tried first, since Chinese and Japanese write the same characters
    /// differently. All glyphs are drawn again.
    static void SetLanguage(std::string_view locale);

    /// How far bold letters extend beyond normal ones on each side, as a fraction of the font size. Their advance grows by the same amount.
    static constexpr float BOLD = 0.03f;

    /// Returns the texture that holds the glyphs of all fonts.
    static Texture& GlyphTexture();
    /// Returns a number that changes whenever the glyph texture is emptied. Glyphs that were returned by `GetGlyph` before are then invalid.
    static int GlyphsVersion();
    static int GlyphCount();  ///< number of different glyphs that were fetched since the glyph texture was last emptied
    /// Raised for each font after the glyph texture was emptied: all texts of that font have to be built again. Never raised while texts are laid
    /// out.
    static Signal<Font*> onTextureRebuilt;
    /// Empties the glyph texture if a glyph has found no room in it. Called by the engine at the start of each frame.
    static void MakeRoomIfFull();
    static void DropGlyphs();  ///< frees all glyphs; called when the engine ends

private:
    static void EmptyAtlas();
    struct Face;
    /// The font that a character's glyph is taken from (this one or a fallback), and the index and width of the glyph in that font.
    struct Source {
        const Font* font;
        uint32_t index;
        float advance;  ///< width of the character, as a fraction of the font size
        bool isDrawn;  ///< false for white space
        bool isMissing = false;  ///< true if no font has the character: a box is shown instead
        /// The font of the accent, if the accent is drawn separately: "É" can be the "E" of one font with the accent of another. Otherwise null.
        const Font* markFont = nullptr;
        uint32_t mark = 0;
        /// How far the glyph is moved, as a fraction of the font size; negative: to the left. Only used for the characters in `FontSettings::left`,
        /// to put them at the left of their square.
        float shift = 0;
    };
    const Source& Find(char32_t character);
    Source Look(char32_t character);
    std::optional<Source> OwnGlyph(char32_t character) const;
    float LookUpKerning(char32_t left, char32_t right);
    Glyph Draw(const Source& source, int pixelSize, float edge);

    FontSettings settings_;
    std::unique_ptr<Face> face_;
    std::vector<AssetRef<Font>> fallbacks_;  ///< the fonts named in `FontSettings::fallbacks`, in that order; each is null until first needed
    std::unordered_map<char32_t, Source> sources_;
    std::unordered_map<uint64_t, float> kerning_;  ///< of pairs of characters, as a fraction of the font size
    std::set<int> refusedSizes_;  ///< font sizes whose glyphs found no room in the texture; kept so that each is logged only once
};

}  // namespace engine
