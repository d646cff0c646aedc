// Fonts at any size, and the atlas that their glyphs are drawn into.
//
// Glyphs share the texture of the interface's sprites when the content has room for them there, so that texts and pictures join
// into one draw.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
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
    float advance = 0;
};

struct FontMetrics {
    float ascent = 0, descent = 0, lineHeight = 0;  ///< of one size, in pixels; descent is positive
};

class Font final : public Asset {
public:
    /// Throws `DataError` when the file is no font.
    Font(std::string fileContent, std::vector<AssetRef<Font>> fallbacks, const std::string& source);
    ~Font() override;

    /// `edge` is the width of an outline in pixels, 0 for the plain glyph. Characters that this font lacks come from its
    /// fallbacks.
    const Glyph& GetGlyph(char32_t character, int pixelSize, float edge = 0);
    FontMetrics Metrics(int pixelSize);
    float Kerning(char32_t left, char32_t right, int pixelSize);

    /// The texture of every glyph of every font.
    static Texture& GlyphTexture();
    /// Glyphs have moved: every text of this font builds anew. Raised between frames, never while texts are laid out.
    static Signal<Font*> onTextureRebuilt;
    /// By the engine, at the start of a frame: makes room when the atlas was full.
    static void MakeRoomIfFull();
    static void DropGlyphs();

private:
    struct Face;
    Face* FaceWith(char32_t character);
    std::unique_ptr<Face> face_;
    std::vector<AssetRef<Font>> fallbacks_;
    std::map<char32_t, Face*> faces_;  ///< which one draws a character
};

}  // namespace engine
