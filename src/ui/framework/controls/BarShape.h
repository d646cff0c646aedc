// Where the fill and the handle of a bar stand for a value from 0 to 1. All bars use it: sliders, scrollbars, progress bars and health bars.
//
// The border keeps both in view at small values: the fill is never shorter than twice the border, and the handle never nearer to the beginning than
// one border.
#pragma once

#include "engine/base/Math.h"
#include "ui/framework/core/Alignment.h"

namespace engine {
class RectTransform;
}

namespace Lumora {

class UImage;
class UWidget;

/// How much of a filled picture shows at the values 0 and 1: a ring, for instance, needn't be a full circle.
struct FillRange {
    float minFill = 0, maxFill = 1;
    FIELDS(minFill, maxFill)

    float AmountOf(float share) const { return engine::Clamp01(engine::Lerp(minFill, maxFill, engine::Clamp01(share))); }
};

struct BarShape {
    EAxis direction = EAxis::Horizontal;
    bool flip = false;  ///< grows from the far end: right or top
    int borderSize = 5;  ///< in units
    FIELDS(direction, flip, borderSize)

    bool IsHorizontal() const { return direction == EAxis::Horizontal; }
    float Along(engine::Vector2 v) const { return IsHorizontal() ? v.x : v.y; }

    /// A part of a bar, in shares of its length from its lower or left end.
    struct Span {
        float from = 0, to = 1;
    };
    Span Flipped(Span span) const { return flip ? Span{1 - span.to, 1 - span.from} : span; }
    /// Returns `times` borders as a share of a bar with this length; at most 1.
    float BorderShare(float length, int times) const;
    Span FillSpan(float value, float length) const;
    float HandlePlace(float value, float length) const;

    /// Stretches a part over a span, and over the whole width of the bar.
    void Place(UWidget& part, Span span) const;
    void PlaceHandle(UWidget& handle, float value, float length) const;
    /// Shows a value by the fill. A picture with the draw type `Filled` shows a part of itself, any other is stretched.
    void PlaceFill(UImage& fill, const FillRange& range, float value, float length) const;

    /// Changes the direction of a bar, and swaps the axes of its rectangle if that is longer the other way. False if the bar has this direction
    /// already.
    bool Turn(UWidget& bar, EAxis newDirection);
};

/// Returns where a value lies in its range, from 0 to 1; `whenEmpty` if the range has no extent. The minimum may be greater than the maximum.
float NormalizedIn(float value, float minimum, float maximum, float whenEmpty);
/// Like `std::clamp`, but the minimum may be greater than the maximum: the minimum is compared first.
inline float ClampedTo(float value, float minimum, float maximum) { return value < minimum ? minimum : value > maximum ? maximum : value; }

}  // namespace Lumora
