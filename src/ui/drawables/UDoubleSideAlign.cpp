#include "ui/drawables/UDoubleSideAlign.h"

#include <algorithm>

#include "engine/scene/ClassRegistry.h"
#include "ui/drawables/TextLines.h"

namespace Lumora {

REGISTER_COMPONENT(UDoubleSideAlign)

namespace {

using Letters = std::span<UText::FLetter>;

bool EndsParagraph(UText& text, const Letters& line) {
    const auto& lines = text.CachedTextGenerator().Lines();
    auto next = static_cast<size_t>(line[0].line) + 1;
    if (next >= lines.size()) return true;
    size_t first = static_cast<size_t>(lines[next - 1].first), end = static_cast<size_t>(lines[next].first);
    return text.RichText().substr(first, end - first).find(u'\n') != std::u16string::npos;
}

/// How much lower a glyph stands in a column because it is wider than high.
float Excess(const UText::FLetter& letter) { return std::max(0.0f, letter.ink.width - letter.ink.height) / 2; }

}  // namespace

void UDoubleSideAlign::SetExtend(Vector2 extend) {
    extend_ = extend;
    MarkDirty();
}

void UDoubleSideAlign::ModifyMesh(VertexHelper& mesh) {
    auto* text = dynamic_cast<UText*>(Graphic());
    if (!IsActiveAndEnabled() || !text) return;
    std::vector<Letters> lines = LinesOf(*text);
    auto isAtEnd = [&](const Letters& line) { return &line == &lines.back() || EndsParagraph(*text, line); };
    if (std::all_of(lines.begin(), lines.end(), isAtEnd)) return;

    bool isVertical = text->EnabledVertical();
    const engine::Rect& area = text->GetRectTransform()->GetRect();
    for (const Letters& line : lines) {
        const UText::FLetter &first = line.front(), &last = line.back();
        // Along the line: how far its beginning is from the edge, and how much room is left.
        float start, room;
        if (isVertical) {
            start = first.ink.Top() + Excess(first) - (area.Top() + extend_.y / 2);
            room = area.height + extend_.y - (first.ink.Top() - last.ink.y) - Excess(first) - Excess(last);
        } else {
            start = area.x - extend_.x / 2 - first.ink.x;
            room = area.width + extend_.x - (last.ink.Right() - first.ink.x);
        }
        const std::vector<float> places = PlacesOf(*text, line);
        bool isStretched = !isAtEnd(line) && places.back() > 0;
        float step = isStretched ? room / places.back() : 0;
        if (isAtEnd(line)) start += room * AnchorShare(*text);
        for (size_t i = 0; i < line.size(); ++i) {
            float way = start + step * places[i];
            text->MoveLetter(mesh, line[i], isVertical ? Vector2(0, -way) : Vector2(way, 0));
        }
    }
}

}  // namespace Lumora
