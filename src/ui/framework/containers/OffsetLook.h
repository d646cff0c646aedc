// How an item looks besides its place in the layout, as curves of where it stands or of how long it has been coming.
#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Math.h"

namespace Lumora {

struct FOffsetLook {
    engine::Vector3 scale{1, 1, 1}, rotation, position;  ///< degrees; aside from its place
    float opacity = 1;
};

struct FOffsetCurves {
    engine::Curve scaleX, scaleY, posX, posY, posZ, rotX, rotY, rotZ, alpha;

    /// As every item is: full size, clear to see.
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

/// Items whose middle comes this near to an edge of the view stop there and pile up.
struct FStacked {
    bool enabledStartStacked = false;
    float startStackedPadding = 0;
    bool enabledEndStacked = false;
    float endStackedPadding = 0;

    FIELDS(enabledStartStacked, startStackedPadding, enabledEndStacked, endStackedPadding)
};

}  // namespace Lumora
