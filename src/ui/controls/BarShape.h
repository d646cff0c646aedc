// Places the fill and the handle of a bar according to the bar's value, which goes from 0 to 1. All bars use it: sliders, scrollbars, progress bars
// and health bars.
#pragma once

#include "engine/base/Math.h"
#include "ui/core/Alignment.h"

namespace engine {
class RectTransform;
}

namespace Lumora {

class UImage;
class UWidget;

/// The smallest and the largest part of a fill image that a bar draws, as fractions of the image. A ring, for instance, needn't become a full circle.
/// Only for images with the draw type `Filled`.
struct FillRange {
    float minFill = 0, maxFill = 1;
    FIELDS(minFill, maxFill)

    float AmountOf(float share) const { return engine::Clamp01(engine::Lerp(minFill, maxFill, engine::Clamp01(share))); }
};

struct BarShape {
    EAxis direction = EAxis::Horizontal;
    /// True: the bar grows from right to left, or from top to bottom. If the fill has the draw type `Filled`, `flip` instead makes the fill shrink as
    /// the value rises.
    bool flip = false;
    /// The length of one rounded end of the fill, in units. The fill is never shorter than its two ends, unless its draw type is `Filled`. The middle
    /// of the handle keeps at least this distance from the bar's start.
    int borderSize = 5;
    FIELDS(direction, flip, borderSize)

    bool IsHorizontal() const { return direction == EAxis::Horizontal; }
    float Along(engine::Vector2 v) const { return IsHorizontal() ? v.x : v.y; }

    /// A section of a bar's length, from 0 for the bar's left or lower end to 1 for the other end.
    struct Span {
        float from = 0, to = 1;
    };
    Span Flipped(Span span) const { return flip ? Span{1 - span.to, 1 - span.from} : span; }
    /// Returns `times` × `borderSize` as a fraction of `length`, the length of the bar in units; at most 1.
    float BorderShare(float length, int times) const;
    Span FillSpan(float value, float length) const;
    float HandlePlace(float value, float length) const;

    /// Sets the anchors of a part of the bar, such as the fill, so that the part covers `span` of the bar's length and the bar's whole thickness.
    /// Ignores `flip`: for a flipped bar, pass `Flipped(span)`.
    void Place(UWidget& part, Span span) const;
    void PlaceHandle(UWidget& handle, float value, float length) const;
    /// Makes the bar's fill show `value`, from 0 to 1. An image with the draw type `Filled` draws a part of itself, within the limits of `range`. Any
    /// other image is stretched, to at least two `borderSize`. `length`: the bar's length in units.
    void PlaceFill(UImage& fill, const FillRange& range, float value, float length) const;

    /// Sets the axis along which the bar grows. Also swaps width and height of the bar and of everything in it, unless the bar is already longer
    /// along the new axis. Returns false if the axis is the same as before.
    bool Turn(UWidget& bar, EAxis newDirection);
};

/// Returns where a value lies between minimum and maximum, from 0 to 1; `whenEmpty` if minimum and maximum are equal. The minimum may be greater than
/// the maximum.
float NormalizedIn(float value, float minimum, float maximum, float whenEmpty);
/// Clamps a value to a range. Unlike `std::clamp`, it allows a minimum greater than the maximum.
inline float ClampedTo(float value, float minimum, float maximum) { return value < minimum ? minimum : value > maximum ? maximum : value; }

}  // namespace Lumora
