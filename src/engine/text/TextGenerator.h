// Lays a text out in an area and says where everything stands: characters for carets, lines for marks, quads for drawing.
// Every text of the program comes from here.
//
// The text is 16-bit, and all places in it count its units. Results are pixels, y upwards, with 0, 0 at the pivot of the area: an
// area of `extents` × `scale`, with glyphs of size × `scale` in whole pixels. Who shows the result smaller again divides by the scale.
//
// Tags, unless `isRich` is off: <b>, <i>, <size=N>, <color=...>, each until its own closing; <quad width=W size=N> keeps a box of
// N × W by N free on the baseline, as wide as the current size without "size". Anything else stays text.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/text/Font.h"

namespace engine {

struct Mesh;
struct TaggedText;
struct TextItem;

enum class TextAnchor { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight };
ENUM_NAMES(TextAnchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };
ENUM_NAMES(FontStyle, Normal, Bold, Italic, BoldAndItalic)

enum class HorizontalOverflow { Wrap, Overflow };
ENUM_NAMES(HorizontalOverflow, Wrap, Overflow)

enum class VerticalOverflow { Truncate, Overflow };
ENUM_NAMES(VerticalOverflow, Truncate, Overflow)

/// What <color=name> means, before the names that every colour knows.
using ColorNames = std::vector<std::pair<std::string, Color>>;

struct TextSettings {
    AssetRef<Font> font;
    int fontSize = 14;  ///< 0: the font's own, for fonts of a fixed size
    FontStyle fontStyle = FontStyle::Normal;
    Color color;
    bool isRich = true;
    std::shared_ptr<const ColorNames> colorNames;

    float edge = 0;  ///< width of an outline around each glyph, as a share of its size
    Color edgeColor;
    float letterSpacing = 0;
    float lineSpacing = 1;

    Vector2 extents;
    Vector2 pivot{0.5f, 0.5f};
    float scale = 1;
    TextAnchor anchor = TextAnchor::UpperLeft;
    bool alignByGeometry = false;  ///< anchors the ink, not the pen's way
    HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow verticalOverflow = VerticalOverflow::Truncate;
    bool generateOutOfBounds = false;  ///< truncates nothing, whatever the overflow says

    bool bestFit = false;  ///< the largest size between the limits at which all fits; sizes in tags change along
    int minSize = 10, maxSize = 40;

    bool operator==(const TextSettings&) const = default;
};

/// One for each unit, and one more for the end. Tags, and units that were truncated, have no advance.
struct TextCharacter {
    float x = 0;  ///< of the pen
    float advance = 0;
    int line = 0;
};

struct TextLine {
    int first = 0;  ///< unit
    float top = 0;
    float height = 0;
    float leading = 0;  ///< the share of the height that lies below the letters; takes no room under the last line
};

/// A glyph or a placeholder that shows. Corners: top left, top right, bottom right, bottom left.
struct TextQuad {
    int unit = 0;
    Vector2 places[4];
    Vector2 uvs[4];  ///< all zero: a placeholder, which draws nothing
    Color::Bytes color;
    bool hasOwnColor = false;  ///< from a tag

    bool IsPlaceholder() const { return uvs[0] == uvs[2]; }
};

class TextGenerator {
public:
    /// Lays out when text, settings or the glyphs' places have changed since the last call; another colour alone only tints.
    void Generate(std::u16string_view text, const TextSettings& settings);
    /// The next call lays out anew.
    void Invalidate() { isValid_ = false; }

    const std::vector<TextCharacter>& Characters() const { return characters_; }
    const std::vector<TextLine>& Lines() const { return lines_; }  ///< those that were not truncated; at least one
    const std::vector<TextQuad>& Quads() const { return quads_; }  ///< in the order of their units
    const std::vector<TextQuad>& Edges() const { return edges_; }  ///< to be drawn before all quads
    int VisibleCount() const { return visibleCount_; }             ///< units up to where truncation begins
    const Rect& Extents() const { return extents_; }               ///< the area around the pivot
    Vector2 Size() const { return size_; }                         ///< what the text takes of it
    int FontSize() const { return fontSize_; }                     ///< the one that fits best, or that of the settings

    /// First all edges, then all faces, so that no edge lies over a neighbour. Texture: `Font::GlyphTexture()`.
    void AppendTo(Mesh& mesh, float unit = 1) const;

    /// Whole pixels that hold the text without a break of its own, or in lines as wide as `extents`. They draw no glyph, and leave
    /// the best fit out.
    static float PreferredWidth(std::u16string_view text, const TextSettings& settings);
    static float PreferredHeight(std::u16string_view text, const TextSettings& settings);
    /// Whether a line that gets too long may end between these two.
    static bool CanBreakBetween(char32_t left, char32_t right);

private:
    void LayOut();
    void AddQuads(const TextItem& item, Vector2 pen);
    void AlignInk(size_t line, size_t firstQuad, size_t firstEdge, float column, TextCharacter& end);
    void AlignInkUpright(float row);
    void PlaceOtherUnits(const TaggedText& text, size_t shownItems, const TextCharacter& end);
    void Tint();

    std::u16string text_;
    TextSettings settings_;
    bool isValid_ = false;
    int glyphsVersion_ = 0;

    std::vector<TextCharacter> characters_{1};
    std::vector<TextLine> lines_{1};
    std::vector<TextQuad> quads_, edges_;
    int visibleCount_ = 0;
    int fontSize_ = 0;
    Rect extents_;
    Vector2 size_;
};

}  // namespace engine
