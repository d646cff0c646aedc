// The looks of an item (scale, rotation, offset and opacity), which `UOffsetTool` sets, and the curves that define them. Some curves are read by the
// item's position in the view, others by the time since the item's animation began, in seconds.
#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Math.h"

namespace Lumora {

struct FOffsetLook {
    /// `rotation` is in degrees. `position` is an offset, in units, from the place that the layout gave the item: x points right, y down. Along an
    /// axis that the layout flips, the offset points the other way.
    engine::Vector3 scale{1, 1, 1}, rotation, position;
    float opacity = 1;
};

struct FOffsetCurves {
    engine::Curve scaleX, scaleY, posX, posY, posZ, rotX, rotY, rotZ, alpha;

    /// Returns curves that leave an item as it is: full size, opaque, without rotation or offset.
    static FOffsetCurves Unchanged() {
        FOffsetCurves curves;
        curves.scaleX = curves.scaleY = curves.alpha = engine::Curve::Linear(0, 1, 1, 1);
        return curves;
    }
    engine::Vector3 Scale(float at) const { return {scaleX.Evaluate(at), scaleY.Evaluate(at), 1}; }
    engine::Vector3 Position(float at) const { return {posX.Evaluate(at), posY.Evaluate(at), posZ.Evaluate(at)}; }
    engine::Vector3 Rotation(float at) const { return {rotX.Evaluate(at), rotY.Evaluate(at), rotZ.Evaluate(at)}; }

    FIELDS(scaleX, scaleY, posX, posY, posZ, rotX, rotY, rotZ, alpha)
};

/// Lets items pile up at the beginning or the end of the view instead of scrolling out of it. An item stops when the distance of its middle from that
/// edge is the padding, in units.
struct FStacked {
    bool enabledStartStacked = false;
    float startStackedPadding = 0;
    bool enabledEndStacked = false;
    float endStackedPadding = 0;

    FIELDS(enabledStartStacked, startStackedPadding, enabledEndStacked, endStackedPadding)
};

}  // namespace Lumora
