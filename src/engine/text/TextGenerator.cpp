#include "engine/text/TextGenerator.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/base/Characters.h"
#include "engine/render/Mesh.h"
#include "engine/text/TextTags.h"

namespace engine {

namespace {

constexpr float TOLERANCE = 0.01f;  // a line may be this much too long, since sizes that were divided and multiplied again aren't exact
constexpr float SLANT = 0.2f;
constexpr float ANY_WIDTH = std::numeric_limits<float>::infinity(), ANY_HEIGHT = ANY_WIDTH;

/// Chinese and Japanese, with their signs: lines may break beside each of them.
bool IsIdeograph(char32_t c) {
    return (c >= 0x2E80 && c < 0x3000) || (c > 0x3000 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c > 0xFF00 && c < 0xFF60) ||
           (c >= 0x20000 && c < 0x40000);
}

// How much the end of a line disturbs a reader: between two words, or within one. After a punctuation mark it's 0.
constexpr float BETWEEN_WORDS = 0.1f, WITHIN_WORD = 0.35f;

bool IsCentred(TextAnchor anchor) { return static_cast<int>(anchor) % 3 == 1; }

struct Row {
    size_t first = 0, end = 0;  // indices of items
    float width = 0;            // without white space at its end
    float ascent = 0, descent = 0, lineHeight = 0;
    float height = 0;  // including `lineSpacing`
    int pixels = -1;   // the font size of its last letter
    float Leading() const { return height - ascent - descent; }
};

/// Splits a text into lines. Each line begins at x 0. Only the advances of letters are needed, so no glyph is drawn.
class Layout {
public:
    Layout(std::u16string_view text, const TextSettings& settings) : settings_(settings), font_(*settings.font) {
        size_ = settings.fontSize > 0 ? static_cast<float>(settings.fontSize) : static_cast<float>(font_.FixedSize()) / settings.scale;
        text_ = ReadTags(text, settings, std::max(size_, 1.0f));
    }

    /// Lays out the text at a font size, within a width. Stops when it gets higher than `height`; `Fits` is then false.
    void Arrange(float size, float width, float height = ANY_HEIGHT) {
        size_ = size;
        width_ = width;
        height_ = height;
        isTooLarge_ = false;
        rows_.clear();
        auto& items = text_.items;
        size_t first = 0;
        for (size_t i = 0; i < items.size(); ++i) {
            Place(i, i == first);
            if (items[i].character != U'\n') continue;
            Wrap(first, i + 1);
            first = i + 1;
        }
        Wrap(first, items.size());
        for (const Row& row : rows_) {
            const float left = row.first < row.end ? items[row.first].x : 0;
            for (size_t i = row.first; i < row.end; ++i) items[i].x -= left;
        }
    }

    /// Returns whether the whole text fits into an area without breaking a word.
    bool Fits(Vector2 area) const { return !isTooLarge_ && Width() <= area.x + TOLERANCE && Height(rows_.size()) <= area.y + TOLERANCE; }

    float Width() const {
        float widest = 0;
        for (const Row& row : rows_) widest = std::max(widest, row.width);
        return widest;
    }
    float Height(size_t rows) const {
        float height = 0;
        for (size_t i = 0; i < rows; ++i) height += rows_[i].height;
        return height - rows_[rows - 1].Leading();
    }
    /// Returns how many lines fit into a height, but at least one.
    size_t RowsWithin(float height) const {
        size_t within = 1;
        float above = 0;
        for (size_t i = 0; i < rows_.size(); ++i) {
            above += rows_[i].height;
            if (above - rows_[i].Leading() > height + TOLERANCE) continue;
            within = i + 1;
        }
        return within;
    }

    float Size() const { return size_; }
    TaggedText& Text() { return text_; }
    const std::vector<Row>& Rows() const { return rows_; }

private:
    int Pixels(float size) const { return static_cast<int>(std::lround(std::min(size * size_ * settings_.scale, 1e6f))); }

    float AdvanceOf(const TextItem& item) const {
        if (item.character == U'\n') return 0;
        if (item.character == TextItem::PLACEHOLDER) return item.width * static_cast<float>(item.pixels);
        float advance = font_.Advance(item.character, item.pixels, item.isBold);
        return advance > 0 ? advance + settings_.letterSpacing * settings_.scale : 0;
    }

    /// Places an item beside the one before it, as if the paragraph were a single line.
    void Place(size_t index, bool isFirst) {
        TextItem& item = text_.items[index];
        item.pixels = Pixels(item.size);
        item.advance = AdvanceOf(item);
        item.x = 0;
        if (isFirst) return;
        TextItem& left = text_.items[index - 1];
        bool areLetters = left.character != TextItem::PLACEHOLDER && item.character != TextItem::PLACEHOLDER && left.pixels == item.pixels;
        if (settings_.hasKerning && areLetters && left.advance > 0) left.advance += font_.Kerning(left.character, item.character, item.pixels);
        item.x = left.x + left.advance;
    }

    /// Splits a paragraph into lines. Of all possible ways it takes one with the smallest height, and among these the one that reads best.
    void Wrap(size_t first, size_t end) {
        if (Row whole = RowOf(first, end); whole.width <= width_ + TOLERANCE) {
            rows_.push_back(whole);
            return;
        }
        struct Way {
            size_t next = 0;                                        // the part that begins the next line
            float height = std::numeric_limits<float>::infinity();  // of this line and all that follow
            float flaws = 0;                                        // the sum for these lines
            float stumble = 0;                                      // of a line that ends before this part
        };
        const std::vector<size_t> parts = Parts(first, end);
        std::vector<Way> ways(parts.size());
        ways.back().height = 0;
        for (size_t from = parts.size() - 1; from-- > 0;) {
            Way best;
            Row row{parts[from], parts[from]};
            for (size_t next = from + 1; next < parts.size(); ++next) {
                Extend(row, parts[next]);
                if (row.width > width_ + TOLERANCE && next > from + 1) break;
                bool isLast = row.end == text_.items.size();
                float height = ways[next].height + (isLast ? std::ceil(row.height - row.Leading()) : row.height);
                float flaws = ways[next].flaws + Flaws(row, end, ways[next].stumble);
                if (height < best.height || (height == best.height && flaws <= best.flaws)) best = {next, height, flaws};
            }
            if (best.height > height_ + TOLERANCE + 1) {  // one more pixel, because the last line was rounded up
                isTooLarge_ = true;
                return;
            }
            if (from > 0) best.stumble = StumbleAt(parts[from]);
            ways[from] = best;
        }
        for (size_t i = 0; i + 1 < ways.size(); i = ways[i].next) rows_.push_back(RowOf(parts[i], parts[ways[i].next]));
    }

    /// Returns the items at which lines of a paragraph may begin, and its end. Words that are longer than a line are broken.
    std::vector<size_t> Parts(size_t first, size_t end) {
        const auto& items = text_.items;
        std::vector<size_t> parts{first};
        for (size_t i = first + 1; i < end; ++i) {
            if (items[i].IsSpace()) continue;
            bool isWhole = TextGenerator::CanBreakBetween(items[i - 1].character, items[i].character);
            if (!isWhole && items[i].x + items[i].advance - items[parts.back()].x <= width_ + TOLERANCE) continue;
            isTooLarge_ |= !isWhole;
            parts.push_back(i);
        }
        parts.push_back(end);
        return parts;
    }

    /// Returns how much it disturbs a reader if a line ends before this item.
    float StumbleAt(size_t end) const {
        constexpr std::u32string_view SIGNS = U".,!?;…”»、。，！？：；」』）", POLITE = U"おご";  // these two belong to the word that follows
        auto isHiragana = [](char32_t c) { return c > 0x3040 && c < 0x30A0; };
        size_t last = end - 1;
        while (last > 0 && text_.items[last].IsSpace()) --last;
        const char32_t left = text_.items[last].character, right = text_.items[end].character;
        if (SIGNS.find(left) != SIGNS.npos) return 0;
        const bool isBehindEnding = isHiragana(left) && !isHiragana(right) && POLITE.find(left) == POLITE.npos;  // a Japanese word begins
        return isBehindEnding || last + 1 < end ? BETWEEN_WORDS : WITHIN_WORD;
    }

    /// Rates a line; 0 is the best. Centred lines should be about equally long, and end where a reader pauses. Other lines should be at least
    /// half full, and break no word.
    float Flaws(const Row& row, size_t end, float stumble) const {
        const float filled = row.width / width_;
        if (IsCentred(settings_.anchor)) return filled * filled + stumble;
        return stumble > BETWEEN_WORDS || (row.end < end && filled < 0.5f) ? 1 : 0;
    }

    Row RowOf(size_t first, size_t end) const {
        Row row{first, first};
        Extend(row, end);
        return row;
    }

    void Extend(Row& row, size_t end) const {
        auto grow = [&](int pixels) {
            if (std::exchange(row.pixels, pixels) == pixels) return;
            FontMetrics metrics = font_.Metrics(pixels);
            row.ascent = std::max(row.ascent, metrics.ascent);
            row.descent = std::max(row.descent, metrics.descent);
            row.lineHeight = std::max(row.lineHeight, metrics.lineHeight);
        };
        const auto& items = text_.items;
        if (row.first == end) grow(Pixels(text_.endSize));
        for (; row.end < end; ++row.end) {
            const TextItem& item = items[row.end];
            bool isPlaceholder = item.character == TextItem::PLACEHOLDER;
            grow(isPlaceholder ? Pixels(1) : item.pixels);
            if (isPlaceholder) row.ascent = std::max(row.ascent, static_cast<float>(item.pixels));
            if (!item.IsSpace()) row.width = item.x + item.advance - items[row.first].x;
        }
        row.height = std::round(std::max(row.lineHeight, row.ascent + row.descent) * settings_.lineSpacing);
    }

    const TextSettings& settings_;
    Font& font_;
    TaggedText text_;
    std::vector<Row> rows_;
    float size_, width_ = ANY_WIDTH, height_ = ANY_HEIGHT;
    bool isTooLarge_ = false;  // a word is broken, or it got too high
};

void Move(TextQuad& quad, Vector2 way) {
    for (Vector2& place : quad.places) place += way;
}

TextQuad BoxQuad(const TextItem& item, Vector2 pen, Vector2 size) {
    return {item.unit, {{pen.x, pen.y + size.y}, pen + size, {pen.x + size.x, pen.y}, pen}};
}

/// Returns the glyph of an item. On a small screen, letters of few pixels would look blurred wherever they don't lie exactly on the screen's
/// pixels. There they are drawn twice as large and shown at half that size, which makes them as sharp as the pictures beside them.
Glyph GlyphOf(const TextItem& item, const TextSettings& settings, float edge) {
    constexpr float SMALL = 0.55f;  // up to this scale, glyphs of twice the size need about as much room as normal ones on the design's screen
    if (settings.scale > SMALL) return settings.font->GetGlyph(item.character, item.pixels, edge);
    Glyph glyph = settings.font->GetGlyph(item.character, item.pixels * 2, edge * 2);
    glyph.offset = glyph.offset / 2;
    glyph.size = glyph.size / 2;
    return glyph;
}

TextQuad GlyphQuad(const TextItem& item, const Glyph& glyph, Vector2 pen) {
    TextQuad quad = BoxQuad(item, pen + glyph.offset, glyph.size);
    if (item.isItalic)
        for (Vector2& place : quad.places) place.x += (place.y - pen.y) * SLANT;
    const Rect& uv = glyph.uv;
    quad.uvs[0] = {uv.x, uv.Top()};
    quad.uvs[1] = {uv.Right(), uv.Top()};
    quad.uvs[2] = {uv.Right(), uv.y};
    quad.uvs[3] = {uv.x, uv.y};
    return quad;
}

/// Returns whether two settings differ only in colours, or not at all.
bool IsSameLayout(const TextSettings& a, TextSettings b) {
    b.color = a.color;
    b.edgeColor = a.edgeColor;
    return a == b;
}

}  // namespace

bool TextGenerator::CanBreakBetween(char32_t left, char32_t right) {
    constexpr std::u32string_view NEVER_FIRST = U",.!?;:)]}%、。」』】》〉〕！），．：；？］｝％～…”’"
                                                U"ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶーゝゞヽヾ々・";
    constexpr std::u32string_view NEVER_LAST = U"([{「『【《〈〔（［｛“‘";
    auto keeps = [](char32_t space) { return space == 0x00A0 || space == 0x202F; };
    if (keeps(right) || keeps(left)) return false;
    if (IsWhiteSpace(left)) return true;
    if (!IsIdeograph(left) && !IsIdeograph(right)) return false;
    return !IsWhiteSpace(right) && NEVER_FIRST.find(right) == NEVER_FIRST.npos && NEVER_LAST.find(left) == NEVER_LAST.npos;
}

float TextGenerator::PreferredWidth(std::u16string_view text, const TextSettings& settings) {
    if (!settings.font) return 0;
    Layout layout(text, settings);
    layout.Arrange(layout.Size(), ANY_WIDTH);
    return std::ceil(layout.Width() - TOLERANCE / 2);
}

float TextGenerator::PreferredHeight(std::u16string_view text, const TextSettings& settings) {
    if (!settings.font) return 0;
    Layout layout(text, settings);
    bool wraps = settings.horizontalOverflow == HorizontalOverflow::Wrap;
    layout.Arrange(layout.Size(), wraps ? settings.extents.x * settings.scale : ANY_WIDTH);
    return std::ceil(layout.Height(layout.Rows().size()) - TOLERANCE / 2);
}

void TextGenerator::Generate(std::u16string_view text, const TextSettings& settings) {
    if (isValid_ && glyphsVersion_ == Font::GlyphsVersion() && text == text_ && IsSameLayout(settings, settings_)) {
        if (settings.color != settings_.color || settings.edgeColor != settings_.edgeColor) {
            settings_ = settings;
            Tint();
        }
        return;
    }
    text_ = text;
    settings_ = settings;
    glyphsVersion_ = Font::GlyphsVersion();
    isValid_ = true;
    LayOut();
    Tint();
}

void TextGenerator::LayOut() {
    Vector2 area = settings_.extents * settings_.scale;
    extents_ = {-settings_.pivot.x * area.x, -settings_.pivot.y * area.y, area.x, area.y};
    characters_.assign(text_.size() + 1, {});
    lines_.assign(1, {});
    quads_.clear();
    edges_.clear();
    size_ = {};
    visibleCount_ = static_cast<int>(text_.size());
    fontSize_ = settings_.fontSize;
    if (!settings_.font) return;

    Layout layout(text_, settings_);
    float width = settings_.horizontalOverflow == HorizontalOverflow::Wrap ? area.x : ANY_WIDTH;
    if (settings_.bestFit && settings_.maxSize > 0) {
        fontSize_ = std::max(settings_.maxSize, settings_.minSize);
        for (;; --fontSize_) {
            const bool isLast = fontSize_ <= settings_.minSize;
            layout.Arrange(static_cast<float>(fontSize_), width, isLast ? ANY_HEIGHT : area.y);
            if (isLast || layout.Fits(area)) break;
        }
    } else {
        layout.Arrange(layout.Size(), width);
    }

    const auto& rows = layout.Rows();
    const bool isCut = settings_.verticalOverflow == VerticalOverflow::Truncate && !settings_.generateOutOfBounds;
    const size_t shown = isCut ? layout.RowsWithin(area.y) : rows.size();

    // Anchors: column 0 to 2 from the left, row 0 to 2 from the top.
    const auto& items = layout.Text().items;
    auto column = static_cast<float>(static_cast<int>(settings_.anchor) % 3), row = static_cast<float>(static_cast<int>(settings_.anchor) / 3);
    size_.y = layout.Height(shown);
    float top = extents_.Top() - (area.y - size_.y) * row / 2;
    lines_.clear();
    TextCharacter end;
    for (size_t i = 0; i < shown; ++i) {
        const Row& line = rows[i];
        size_.x = std::max(size_.x, line.width);
        float left = extents_.x + (area.x - line.width) * column / 2;
        end = {left, 0, static_cast<int>(i)};
        lines_.push_back({static_cast<int>(text_.size()), top, line.height, line.Leading()});
        size_t firstQuad = quads_.size(), firstEdge = edges_.size();
        for (size_t k = line.first; k < line.end; ++k) {
            const TextItem& item = items[k];
            characters_[static_cast<size_t>(item.unit)] = {left + item.x, item.advance, static_cast<int>(i)};
            end.x = left + item.x + item.advance;
            AddQuads(item, {left + item.x, top - line.ascent});
        }
        if (settings_.alignByGeometry) AlignInk(i, firstQuad, firstEdge, column, end);
        top -= line.height;
    }
    if (settings_.alignByGeometry) AlignInkUpright(row);
    PlaceOtherUnits(layout.Text(), shown < rows.size() ? rows[shown].first : items.size(), end);
}

void TextGenerator::AddQuads(const TextItem& item, Vector2 pen) {
    auto pixels = static_cast<float>(item.pixels);
    if (item.character == TextItem::PLACEHOLDER) {
        quads_.push_back(BoxQuad(item, pen, {item.advance, pixels}));
        return;
    }
    float bold = item.isBold ? pixels * Font::BOLD : 0;
    const Glyph face = GlyphOf(item, settings_, bold);
    if (face.size.x <= 0) return;
    quads_.push_back(GlyphQuad(item, face, pen));
    quads_.back().color = item.color;
    quads_.back().hasOwnColor = item.hasOwnColor;
    if (settings_.edge <= 0) return;
    // Half of the edge lies inside the glyph's face, as with a stroke around it.
    const Glyph edge = GlyphOf(item, settings_, pixels * settings_.edge / 2 + bold);
    if (edge.size.x > 0) edges_.push_back(GlyphQuad(item, edge, pen));
}

void TextGenerator::AlignInk(size_t line, size_t firstQuad, size_t firstEdge, float column, TextCharacter& end) {
    if (firstQuad == quads_.size()) return;
    float low = ANY_WIDTH, high = -ANY_WIDTH;
    for (size_t i = firstQuad; i < quads_.size(); ++i) {
        low = std::min(low, quads_[i].places[3].x);
        high = std::max(high, quads_[i].places[1].x);
    }
    float shift = extents_.x + (extents_.width - (high - low)) * column / 2 - low;
    for (size_t i = firstQuad; i < quads_.size(); ++i) Move(quads_[i], {shift, 0});
    for (size_t i = firstEdge; i < edges_.size(); ++i) Move(edges_[i], {shift, 0});
    for (TextCharacter& character : characters_)
        if (character.line == static_cast<int>(line)) character.x += shift;
    end.x += shift;
}

void TextGenerator::AlignInkUpright(float row) {
    if (quads_.empty()) return;
    float low = ANY_WIDTH, high = -ANY_WIDTH;
    for (const TextQuad& quad : quads_) {
        low = std::min(low, quad.places[2].y);
        high = std::max(high, quad.places[0].y);
    }
    float shift = extents_.Top() - (extents_.height - (high - low)) * row / 2 - high;
    for (TextQuad& quad : quads_) Move(quad, {0, shift});
    for (TextQuad& quad : edges_) Move(quad, {0, shift});
    for (TextLine& line : lines_) line.top += shift;
}

/// Places the units that aren't items: tags, second halves of surrogate pairs, truncated units, and the end.
void TextGenerator::PlaceOtherUnits(const TaggedText& text, size_t shownItems, const TextCharacter& end) {
    size_t next = 0;  // index of the next item
    TextCharacter behind = shownItems > 0 ? characters_[static_cast<size_t>(text.items[0].unit)] : end;
    behind.advance = 0;
    for (size_t unit = 0; unit < text_.size(); ++unit) {
        if (next < shownItems && text.items[next].unit == static_cast<int>(unit)) {
            const TextCharacter& character = characters_[unit];
            behind = {character.x + character.advance, 0, character.line};
            ++next;
        } else {
            characters_[unit] = next < shownItems || shownItems == text.items.size() ? behind : end;
        }
    }
    characters_.back() = end;
    for (const TaggedText::Opening& tag : text.openings) {
        TextCharacter place = tag.nextItem < shownItems ? characters_[static_cast<size_t>(text.items[tag.nextItem].unit)] : end;
        place.advance = 0;
        std::fill(characters_.begin() + tag.first, characters_.begin() + tag.end, place);
    }
    if (shownItems < text.items.size()) {
        visibleCount_ = text.items[shownItems].unit;
        for (const TaggedText::Opening& tag : text.openings)
            if (tag.nextItem == shownItems) visibleCount_ = std::min(visibleCount_, tag.first);
    }
    for (size_t unit = characters_.size(); unit-- > 0;) lines_[static_cast<size_t>(characters_[unit].line)].first = static_cast<int>(unit);
}

void TextGenerator::AppendTo(Mesh& mesh, float unit) const {
    for (const auto* quads : {&edges_, &quads_})
        for (const TextQuad& quad : *quads) {
            if (quad.IsPlaceholder()) continue;
            auto first = static_cast<uint16_t>(mesh.positions.size());
            for (int corner : {0, 1, 2, 3}) {
                mesh.positions.emplace_back(quad.places[corner] * unit);
                mesh.uv0.push_back({quad.uvs[corner].x, quad.uvs[corner].y, 0, 0});
                mesh.colors.push_back(quad.color);
            }
            for (uint16_t corner : {0, 1, 2, 0, 2, 3}) mesh.indices.push_back(static_cast<uint16_t>(first + corner));
        }
}

void TextGenerator::Tint() {
    Color::Bytes plain = settings_.color.ToBytes();
    for (TextQuad& quad : quads_) {
        if (!quad.hasOwnColor) quad.color = plain;
        quad.color.a = plain.a;
    }
    Color::Bytes edge = settings_.edgeColor.WithAlpha(settings_.edgeColor.a * settings_.color.a).ToBytes();
    for (TextQuad& quad : edges_) quad.color = edge;
}

}  // namespace engine
