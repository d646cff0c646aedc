// Computes where the fill and the handle of a bar stand for a value from 0 to 1. All bars use it: sliders, scrollbars, progress bars and health bars.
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

/// How much of a picture is filled at the values 0 and 1, as fractions of the picture: a ring, for instance, needn't become a full circle.
struct FillRange {
    float minFill = 0, maxFill = 1;
    FIELDS(minFill, maxFill)

    float AmountOf(float share) const { return engine::Clamp01(engine::Lerp(minFill, maxFill, engine::Clamp01(share))); }
};

struct BarShape {
    EAxis direction = EAxis::Horizontal;
    bool flip = false;  ///< true: the bar grows from right to left, or from top to bottom
    /// In units. Keeps small values visible: the fill is never shorter than twice this, and the handle never nearer to the bar's beginning than this.
    int borderSize = 5;
    FIELDS(direction, flip, borderSize)

    bool IsHorizontal() const { return direction == EAxis::Horizontal; }
    float Along(engine::Vector2 v) const { return IsHorizontal() ? v.x : v.y; }

    /// A stretch of a bar, in fractions of its length, counted from the lower or left end.
    struct Span {
        float from = 0, to = 1;
    };
    Span Flipped(Span span) const { return flip ? Span{1 - span.to, 1 - span.from} : span; }
    /// Returns `times` times the border size as a fraction of a bar with this length; at most 1.
    float BorderShare(float length, int times) const;
    Span FillSpan(float value, float length) const;
    float HandlePlace(float value, float length) const;

    /// Stretches a widget over a stretch of the bar, and over the bar's whole thickness.
    void Place(UWidget& part, Span span) const;
    void PlaceHandle(UWidget& handle, float value, float length) const;
    /// Makes the fill of the bar show a value. A picture with the draw type `Filled` shows a part of itself, any other is stretched.
    void PlaceFill(UImage& fill, const FillRange& range, float value, float length) const;

    /// Changes the axis along which a bar grows, and swaps width and height if the bar is longer along the other axis. False if the bar already has
    /// this direction.
    bool Turn(UWidget& bar, EAxis newDirection);
};

/// Returns where a value lies between minimum and maximum, from 0 to 1; `whenEmpty` if the two are equal. The minimum may be greater than the
/// maximum.
float NormalizedIn(float value, float minimum, float maximum, float whenEmpty);
/// Clamps a value to a range. Unlike `std::clamp`, it allows a minimum greater than the maximum; the minimum is compared first.
inline float ClampedTo(float value, float minimum, float maximum) { return value < minimum ? minimum : value > maximum ? maximum : value; }

}  // namespace Lumora
