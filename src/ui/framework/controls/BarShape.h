// What all bars have in common: where fill and handle stand for a value from 0 to 1.
//
// A border keeps the ends in view: no fill is shorter than twice the border, and no handle nearer to the beginning than once.
#pragma once

#include "engine/base/Math.h"
#include "ui/framework/core/Alignment.h"

namespace engine {
class RectTransform;
}

namespace Lumora {

class UImage;
class UWidget;

/// What a filled picture shows at the values 0 and 1: a ring needs not be closed.
struct FillRange {
    float minFill = 0, maxFill = 1;
    FIELDS(minFill, maxFill)

    float AmountOf(float share) const { return engine::Clamp01(engine::Lerp(minFill, maxFill, engine::Clamp01(share))); }
};

struct BarShape {
    EAxis direction = EAxis::Horizontal;
    bool flip = false;  ///< grows from the far end: right or top
    int borderSize = 5;
    FIELDS(direction, flip, borderSize)

    bool IsHorizontal() const { return direction == EAxis::Horizontal; }
    float Along(engine::Vector2 v) const { return IsHorizontal() ? v.x : v.y; }

    /// A part of a bar, in shares of its length from its lower or left end.
    struct Span {
        float from = 0, to = 1;
    };
    Span Flipped(Span span) const { return flip ? Span{1 - span.to, 1 - span.from} : span; }
    /// The border, or several, as a share of the whole; never more than all of it.
    float BorderShare(float length, int times) const;
    Span FillSpan(float value, float length) const;
    float HandlePlace(float value, float length) const;

    /// Stretches a part over a span, and over the whole width of the bar.
    void Place(UWidget& part, Span span) const;
    void PlaceHandle(UWidget& handle, float value, float length) const;
    /// A filled picture shows a part of itself; any other is stretched.
    void PlaceFill(UImage& fill, const FillRange& range, float value, float length) const;

    /// Turns a bar upright or level; its rectangle, too, when its shape says otherwise. False: it lies so already.
    bool Turn(UWidget& bar, EAxis newDirection);
};

/// Where a value lies in its range, from 0 to 1; `whenEmpty` for a range without extent. A range may stand upside down.
float NormalizedIn(float value, float minimum, float maximum, float whenEmpty);
/// Below the minimum counts before above the maximum.
inline float ClampedTo(float value, float minimum, float maximum) { return value < minimum ? minimum : value > maximum ? maximum : value; }

}  // namespace Lumora
