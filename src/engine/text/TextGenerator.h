// Lays out a text in an area: finds out where its lines and characters are, and which quads show them. All texts of the program are laid out here; to
// show a text, use `TextRenderer`, `CanvasText` or the UI framework.
//
// The text is UTF-16, and all indices in it count 16-bit units. Results are in pixels, with y upwards and 0, 0 at the pivot of the area. The area
// and the font size are multiplied by `scale` first, so that glyphs are drawn in whole pixels of the screen; to get back to the units of the
// settings, divide the results by `scale`.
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

/// Additional colour names for the text tag <color=name>. They take precedence over the names that `Color::FromText` knows.
using ColorNames = std::vector<std::pair<std::string, Color>>;

struct TextSettings {
    AssetRef<Font> font;
    int fontSize = 14;  ///< 0: the fixed size of the font (`FontSettings::fixedSize`)
    FontStyle fontStyle = FontStyle::Normal;
    Color color;
    bool isRich = true;
    std::shared_ptr<const ColorNames> colorNames;

    float edge = 0;  ///< twice the visible width of the outline around each letter, as a fraction of the font size
    Color edgeColor;
    float letterSpacing = 0;  ///< additional space after each letter, in the unit of `fontSize`
    bool hasKerning = true;  ///< letters of a pair such as "To" stand as close as their font says; only right if they stand side by side
    float lineSpacing = 1;  ///< factor that the height of lines is multiplied by

    Vector2 extents;  ///< width and height of the area in which the text is laid out
    Vector2 pivot{0.5f, 0.5f};
    float scale = 1;
    TextAnchor anchor = TextAnchor::UpperLeft;
    bool alignByGeometry = false;  ///< if true, `anchor` aligns the visible shapes of the letters, not their advances and line heights
    HorizontalOverflow horizontalOverflow = HorizontalOverflow::Wrap;
    VerticalOverflow verticalOverflow = VerticalOverflow::Truncate;
    bool generateOutOfBounds = false;  ///< if true, no line is truncated, whatever `verticalOverflow` says

    /// If true, the text gets the largest font size from `minSize` to `maxSize` at which it fits, or `minSize` if it never fits. Sizes in tags change
    /// in proportion.
    bool bestFit = false;
    int minSize = 10, maxSize = 40;

    bool operator==(const TextSettings&) const = default;
};

/// The position of one UTF-16 unit of the text, for example for a caret. A text has one of these for each unit, and one more for its end. Tags and
/// truncated units have the advance 0.
struct TextCharacter {
    float x = 0;  ///< left side of the character, in pixels from the pivot of the text area
    float advance = 0;
    int line = 0;
};

struct TextLine {
    int first = 0;  ///< index of the line's first UTF-16 unit in the text
    float top = 0;
    float height = 0;
    float leading = 0;  ///< empty space below the letters, part of `height`; `TextGenerator::Size` doesn't count it for the last line
};

/// A rectangle that shows a glyph, or keeps room for an image (tag <quad>). The order of corners is top left, top right, bottom right, bottom left.
struct TextQuad {
    int unit = 0;
    Vector2 places[4];
    Vector2 uvs[4];  ///< corners in the glyph texture; all zero for a placeholder, which draws nothing
    Color::Bytes color;
    bool hasOwnColor = false;  ///< whether a tag has set the colour; its alpha always comes from the settings

    bool IsPlaceholder() const { return uvs[0] == uvs[2]; }
};

class TextGenerator {
public:
    /// Lays out a text; the functions below then return the results. Does nothing if the text, the settings and the glyph texture are still the same
    /// as at the last call.
    void Generate(std::u16string_view text, const TextSettings& settings);
    /// Makes the next `Generate` lay out the text even if nothing has changed.
    void Invalidate() { isValid_ = false; }

    const std::vector<TextCharacter>& Characters() const { return characters_; }
    const std::vector<TextLine>& Lines() const { return lines_; }  ///< the lines that were not truncated; at least one
    const std::vector<TextQuad>& Quads() const { return quads_; }  ///< glyphs and placeholders, in the order of the text
    const std::vector<TextQuad>& Edges() const { return edges_; }  ///< the outlines of glyphs, to be drawn before all of `Quads`
    int VisibleCount() const { return visibleCount_; }  ///< how many UTF-16 units of the text come before the truncated part
    const Rect& Extents() const { return extents_; }  ///< the area in which the text is laid out, in pixels from the area's pivot
    Vector2 Size() const { return size_; }  ///< width and height of the laid-out text in pixels
    int FontSize() const { return fontSize_; }  ///< the size that `bestFit` has chosen; without `bestFit` the setting `fontSize`, which may be 0

    /// Appends the text's triangles to a mesh, which has to be drawn with the texture `Font::GlyphTexture`. All outlines come first, so that none
    /// covers a neighbouring glyph. `unit` is the length of one pixel in the mesh.
    void AppendTo(Mesh& mesh, float unit = 1) const;

    /// Returns the width that a text needs without wrapping, in whole pixels. Draws no glyphs, and ignores `bestFit`.
    static float PreferredWidth(std::u16string_view text, const TextSettings& settings);
    /// Returns the height that a text needs, in whole pixels. Lines are wrapped at the width of `extents` if `horizontalOverflow` is `Wrap`. Draws no
    /// glyphs, and ignores `bestFit`.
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
