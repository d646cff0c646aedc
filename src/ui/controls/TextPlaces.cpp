#include "ui/controls/TextPlaces.h"

#include <algorithm>

namespace Lumora {

namespace {
size_t Unsigned(int number) { return static_cast<size_t>(number); }
}  // namespace

const engine::TextLine& TextPlaces::Line(int line) const { return layout_.Lines()[Unsigned(std::clamp(line, 0, LineCount() - 1))]; }

const engine::TextCharacter& TextPlaces::Character(int position) const {
    const auto& characters = layout_.Characters();
    return characters[Unsigned(std::clamp(position, 0, static_cast<int>(characters.size()) - 1))];
}

int TextPlaces::LineEnd(int line) const { return line + 1 < LineCount() ? std::max(NextStart(line) - 1, LineStart(line)) : Count(); }

int TextPlaces::LineAt(float y) const {
    int line = 0;
    while (line + 1 < LineCount() && y < Line(line + 1).top) ++line;
    return line;
}

int TextPlaces::At(engine::Vector2 point) const {
    int line = LineAt(point.y), end = LineEnd(line);
    for (int i = LineStart(line); i < end; ++i)
        if (point.x < Character(i).x + Character(i).advance / 2) return i;
    return end;
}

int TextPlaces::AtOrBeyond(engine::Vector2 point) const {
    const engine::TextLine &first = Line(0), &last = Line(LineCount() - 1);
    if (point.y > first.top) return 0;
    return point.y > last.top - last.height ? At(point) : Count();
}

int TextPlaces::InColumn(int line, float x) const {
    int end = LineEnd(line);
    for (int i = LineStart(line); i < end; ++i)
        if (X(i) >= x) return i;
    return end;
}

int TextPlaces::Above(int position) const {
    int line = LineOf(position);
    return line == 0 ? 0 : InColumn(line - 1, X(position));
}
int TextPlaces::Below(int position) const {
    int line = LineOf(position);
    return line + 1 == LineCount() ? Count() : InColumn(line + 1, X(position));
}

// --- The visible part ---

void VisibleText::ShowInLine(int position, const TextPlaces& places, float width) {
    auto advance = [&](int i) { return places.X(i + 1) - places.X(i); };
    int count = places.Count();
    end = std::min(end, count);
    float used = 0;
    if (position > end || (position == end && start > 0)) {
        // The caret is at the right edge: shows as much as fits before it.
        end = start = position;
        while (start > 0 && used + advance(start - 1) <= width) used += advance(--start);
    } else {
        start = std::min(start, position);
        end = start;
    }
    while (end < count && used + advance(end) <= width) used += advance(end++);
}

void VisibleText::ShowInLines(int position, const TextPlaces& places, std::u16string_view text, float height) {
    int last = places.LineCount() - 1;
    auto bottom = [&](int line) { return places.Line(line).top - places.Line(line).height + (line == last ? places.Line(line).leading : 0); };
    auto fits = [&](int from, int to) { return places.Line(from).top - bottom(to) <= height; };

    int caretLine = places.LineOf(position), first = std::min(places.LineOf(start), caretLine);
    while (first < caretLine && !fits(first, caretLine)) ++first;
    int shown = first;
    while (shown < last && fits(first, shown + 1)) ++shown;
    while (first > 0 && fits(first - 1, shown)) --first;  // after lines were deleted at the end: fills the field with earlier lines
    TakeLines(first, shown, places, text);
}

void VisibleText::TakeLines(int first, int last, const TextPlaces& places, std::u16string_view text) {
    start = places.LineStart(first);
    end = places.NextStart(last);
    // Leaves out a space or line break at the end of the last line: the break would begin another line below it.
    bool isCut = end < static_cast<int>(text.size()) && end > start;
    if (isCut && (text[Unsigned(end) - 1] == u'\n' || text[Unsigned(end) - 1] == u' ')) --end;
}

}  // namespace Lumora
