// A named animation with which widgets appear and disappear. It has three parts: opacity, position and scale. Each has its own duration; 0 leaves
// that part out. `UIConfig::quickTweenList` lists these animations.
#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Tween.h"

namespace Lumora {

struct FQuickTween {
    std::string id;
    float alphaDuration = 0;
    engine::Ease alphaEase = engine::Ease::OutSine;
    engine::Vector3 localPos;  ///< the widget moves from here when it appears, and back to here when it disappears: offset from its usual position
    float localPosDuration = 0;
    engine::Ease localPosEase = engine::Ease::OutSine;
    /// The widget grows or shrinks from this scale when it appears, and back to this scale when it disappears. 1 is the widget's usual scale.
    engine::Vector3 localScale;
    float localScaleDuration = 0;
    engine::Ease localScaleEase = engine::Ease::OutSine;

    FIELDS(id, alphaDuration, alphaEase, localPos, localPosDuration, localPosEase, localScale, localScaleDuration, localScaleEase)
};

}  // namespace Lumora
