#include "ui/controls/BarShape.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "ui/drawables/UImage.h"

namespace Lumora {

using engine::Vector2;

float NormalizedIn(float value, float minimum, float maximum, float whenEmpty) {
    return engine::Approximately(minimum, maximum) ? whenEmpty : engine::Clamp01((value - minimum) / (maximum - minimum));
}

float BarShape::BorderShare(float length, int times) const {
    return length > 0 ? std::min(static_cast<float>(times * borderSize) / length, 1.0f) : 0;
}

BarShape::Span BarShape::FillSpan(float value, float length) const { return Flipped({0, std::max(BorderShare(length, 2), value)}); }

float BarShape::HandlePlace(float value, float length) const {
    float place = std::max(BorderShare(length, 1), value);
    return flip ? 1 - place : place;
}

void BarShape::Place(UWidget& part, Span span) const {
    engine::RectTransform* rect = part.GetRectTransform();
    if (!rect) return;
    if (IsHorizontal()) rect->SetAnchors({span.from, 0}, {span.to, 1});
    else rect->SetAnchors({0, span.from}, {1, span.to});
}

void BarShape::PlaceHandle(UWidget& handle, float value, float length) const {
    engine::RectTransform* rect = handle.GetRectTransform();
    if (!rect) return;
    float place = HandlePlace(value, length);
    Vector2 anchor = IsHorizontal() ? Vector2{place, 0.5f} : Vector2{0.5f, place};
    rect->SetAnchors(anchor, anchor);
}

void BarShape::PlaceFill(UImage& fill, const FillRange& range, float value, float length) const {
    if (fill.DrawType() != EDrawType::Filled) return Place(fill, FillSpan(value, length));
    fill.SetFillAmount(range.AmountOf(flip ? 1 - value : value));
    Place(fill, {});
}

bool BarShape::Turn(UWidget& bar, EAxis newDirection) {
    if (direction == newDirection) return false;
    direction = newDirection;
    Vector2 size = bar.RectSize();
    if (IsHorizontal() != (size.x > size.y) && bar.GetRectTransform()) bar.GetRectTransform()->SwapAxes();
    return true;
}

}  // namespace Lumora
