// Finds one's way in a text that was laid out: lines above and below, the letter at a point, and the part that a field shows.
//
// Positions stand between letters. One at the end of a line that broke by itself belongs to the next line: there the next letter appears.
#pragma once

#include <string_view>

#include "engine/text/TextGenerator.h"

namespace Lumora {

class TextPlaces {
public:
    explicit TextPlaces(const engine::TextGenerator& layout) : layout_(layout) {}

    int Count() const { return layout_.VisibleCount(); }
    int LineCount() const { return static_cast<int>(layout_.Lines().size()); }
    const engine::TextLine& Line(int line) const;
    int LineOf(int position) const { return Character(position).line; }
    float X(int position) const { return Character(position).x; }
    float RightOf(int letter) const { return Character(letter).x + Character(letter).advance; }

    int LineStart(int line) const { return Line(line).first; }
    /// Before the space or break that ends it; at the last letter of a word that was broken.
    int LineEnd(int line) const;
    /// Where the next line begins, or the text ends.
    int NextStart(int line) const { return line + 1 < LineCount() ? LineStart(line + 1) : Count(); }

    /// The nearest edge of a letter; `point` in the layout's own measure.
    int At(engine::Vector2 point) const;
    /// In the same column of the next line; from the first and the last line to the beginning and the end.
    int Above(int position) const;
    int Below(int position) const;

private:
    const engine::TextCharacter& Character(int position) const;
    int LineAt(float y) const;
    int InColumn(int line, float x) const;

    const engine::TextGenerator& layout_;
};

/// The part of a text that fits into its field. It moves no further than the caret needs.
struct VisibleText {
    int start = 0, end = 0;

    void ShowInLine(int position, const TextPlaces& places, float width);
    void ShowInLines(int position, const TextPlaces& places, std::u16string_view text, float height);

private:
    void TakeLines(int first, int last, const TextPlaces& places, std::u16string_view text);
};

}  // namespace Lumora
