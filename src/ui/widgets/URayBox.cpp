#include "ui/widgets/URayBox.h"

#include <algorithm>
#include <span>

#include "ui/core/MaskUtilities.h"

namespace Lumora {

REGISTER_COMPONENT(URayBox)

namespace {

/// Returns whether a ray from the point to the right crosses the edge from `a` to `b`. The lower end belongs to the edge but the upper one
/// doesn't, so that a ray through a corner crosses only one of its two edges.
bool IsIntersect(Vector2 point, Vector2 a, Vector2 b) {
    if (point.y < std::min(a.y, b.y) || point.y >= std::max(a.y, b.y)) return false;
    return point.x <= a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y);
}

bool IsInside(Vector2 point, std::span<const Vector2> corners) {
    if (corners.size() < 3) return false;
    bool isInside = false;
    Vector2 before = corners.back();
    for (Vector2 corner : corners) isInside ^= IsIntersect(point, std::exchange(before, corner), corner);
    return isInside;
}

}  // namespace

bool URayBox::Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    if (!IsActiveAndEnabled()) return false;
    if (maskable && !MaskUtilities::Raycast(GetObject(), screenPoint, eventCamera)) return false;
    if (polygunType == EPolygunType::Rect) return true;

    const engine::RectTransform* rect = GetRectTransform();
    Vector2 local;
    if (!rect || !rect->ScreenToLocal(screenPoint, eventCamera, local)) return false;
    const Vector2 half = rect->GetRect().Size() / 2;
    const Vector2 point = local - Vector2{rect->GetRect().x, rect->GetRect().y} - half;  // relative to the middle
    switch (polygunType) {
        case EPolygunType::Circle: return point.Length() <= std::min(half.x, half.y);
        case EPolygunType::Diamond: return IsInside(point, std::array<Vector2, 4>{{{-half.x, 0}, {0, -half.y}, {half.x, 0}, {0, half.y}}});
        default: return IsInside(point, customPoints);
    }
}

}  // namespace Lumora
