// A named way for widgets to appear: from transparent, from aside, from another size, each with its own time. A time of 0 leaves
// its part out.
#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Tween.h"

namespace Lumora {

struct FQuickTween {
    std::string id;
    float alphaDuration = 0;
    engine::Ease alphaEase = engine::Ease::OutSine;
    engine::Vector3 localPos;  ///< where it comes from, beside its own place
    float localPosDuration = 0;
    engine::Ease localPosEase = engine::Ease::OutSine;
    engine::Vector3 localScale;  ///< what its own scale is multiplied with at the start
    float localScaleDuration = 0;
    engine::Ease localScaleEase = engine::Ease::OutSine;

    FIELDS(id, alphaDuration, alphaEase, localPos, localPosDuration, localPosEase, localScale, localScaleDuration, localScaleEase)
};

}  // namespace Lumora
