// Answers questions about a text that was laid out: where its lines begin and end, which position is nearest to a point, what is above or below a
// position. `VisibleText` chooses the part of a text that a text field shows.
//
// A position stands between two letters. The position at the end of a wrapped line belongs to the next line, for there the next letter appears.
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
    /// Returns the last position in a line. It lies before the line's last character, usually a space or a line break, because the position after
    /// that character belongs to the next line. For the last line, returns the end of the text.
    int LineEnd(int line) const;
    /// Returns the position at which the next line begins; for the last line, the end of the text.
    int NextStart(int line) const { return line + 1 < LineCount() ? LineStart(line + 1) : Count(); }

    /// Returns the text position nearest to `point`, which is in the coordinates of the text's `TextGenerator`.
    int At(engine::Vector2 point) const;
    /// Like `At`, but returns the beginning of the text for a point above all lines, and its end for a point below them.
    int AtOrBeyond(engine::Vector2 point) const;
    /// Returns the position right above `position`, in the previous line. If `position` is in the first line, the beginning of the text.
    int Above(int position) const;
    /// Returns the position right below `position`, in the next line. If `position` is in the last line, the end of the text.
    int Below(int position) const;

private:
    const engine::TextCharacter& Character(int position) const;
    int LineAt(float y) const;
    int InColumn(int line, float x) const;

    const engine::TextGenerator& layout_;
};

/// The part of a text that a text field shows, from position `start` to `end`. It scrolls only as far as necessary to keep the caret in view.
struct VisibleText {
    int start = 0, end = 0;

    void ShowInLine(int position, const TextPlaces& places, float width);
    void ShowInLines(int position, const TextPlaces& places, std::u16string_view text, float height);

private:
    void TakeLines(int first, int last, const TextPlaces& places, std::u16string_view text);
};

}  // namespace Lumora
