// Lays out a text in an area: computes the places of its characters (for carets), of its lines, and of the quads to be drawn. All texts of the
// program are laid out here; to show one, use `TextRenderer`, `CanvasText` or the UI framework.
//
// The text is UTF-16, and all indices in it count 16-bit units. Results are in pixels, with y upwards and 0, 0 at the pivot of the area. The area
// and the font size are multiplied by `scale` first, so that glyphs are drawn in whole pixels of the screen; to get back to the units of the
// settings, divide the results by it.
//
// Tags, if `isRich` is on: <b>, <i>, <size=N>, <color=...>, each up to its closing tag. <quad width=W size=N> keeps a box free on the baseline,
// which is N high and N × W wide; without "size" it has the current size. Everything else is shown as text.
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

/// Further names for <color=name>. They have precedence over those of `Color::FromText`.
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
    float letterSpacing = 0;  ///< added after each letter
    float lineSpacing = 1;  ///< factor of the lines' height

    Vector2 extents;  ///< size of the area
    Vector2 pivot{0.5f, 0.5f};
    float scale = 1;
    TextAnchor anchor = TextAnchor::UpperLeft;
    bool alignByGeometry = false;  ///< aligns what is visible of the letters, not their advances and the height of lines
    HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow verticalOverflow = VerticalOverflow::Truncate;
    bool generateOutOfBounds = false;  ///< nothing is truncated, whatever `verticalOverflow` says

    bool bestFit = false;  ///< takes the largest size from `minSize` to `maxSize` at which all fits; sizes in tags change in proportion
    int minSize = 10, maxSize = 40;

    bool operator==(const TextSettings&) const = default;
};

/// Where a unit of the text stands. There is one for each unit, and one more for the end. Tags and truncated units have the advance 0.
struct TextCharacter {
    float x = 0;  ///< of its left side
    float advance = 0;
    int line = 0;
};

struct TextLine {
    int first = 0;  ///< index of its first unit
    float top = 0;
    float height = 0;
    float leading = 0;  ///< the part of the height that lies below the letters; the last line needs no room for it
};

/// A visible glyph or a placeholder (<quad>). Corners: top left, top right, bottom right, bottom left.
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
    /// Lays out a text, unless nothing has changed since the last call. If only colours have changed, the layout is kept.
    void Generate(std::u16string_view text, const TextSettings& settings);
    /// Makes the next `Generate` lay out the text in any case.
    void Invalidate() { isValid_ = false; }

    const std::vector<TextCharacter>& Characters() const { return characters_; }
    const std::vector<TextLine>& Lines() const { return lines_; }  ///< those that were not truncated; at least one
    const std::vector<TextQuad>& Quads() const { return quads_; }  ///< in the order of their units
    const std::vector<TextQuad>& Edges() const { return edges_; }  ///< the outlines of glyphs, to be drawn before all quads
    int VisibleCount() const { return visibleCount_; }             ///< how many units there are before truncation begins
    const Rect& Extents() const { return extents_; }               ///< the area around the pivot
    Vector2 Size() const { return size_; }                         ///< the part of the area that the text takes
    int FontSize() const { return fontSize_; }                     ///< the one that fits best, or that of the settings

    /// Appends everything to a mesh, to be drawn with `Font::GlyphTexture`: first all edges, then all glyphs, so that no edge covers a
    /// neighbour. `unit` is the size of a pixel in the mesh.
    void AppendTo(Mesh& mesh, float unit = 1) const;

    // The size that a text needs, in whole pixels: the width if no line is wrapped, and the height if lines are wrapped at the width of
    // `extents`, or not at all, as the settings say. These draw no glyph, and ignore `bestFit`.
    static float PreferredWidth(std::u16string_view text, const TextSettings& settings);
    static float PreferredHeight(std::u16string_view text, const TextSettings& settings);
    /// Returns whether a line that is too long may be wrapped between these two characters.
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
