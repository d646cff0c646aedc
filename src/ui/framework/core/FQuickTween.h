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
    engine::Vector3 localPos;  ///< where the widget starts when it appears, and ends when it disappears: offset from its own position
    float localPosDuration = 0;
    engine::Ease localPosEase = engine::Ease::OutSine;
    engine::Vector3 localScale;  ///< scale with which it starts when it appears, and ends when it disappears: factor of its own scale
    float localScaleDuration = 0;
    engine::Ease localScaleEase = engine::Ease::OutSine;

    FIELDS(id, alphaDuration, alphaEase, localPos, localPosDuration, localPosEase, localScale, localScaleDuration, localScaleEase)
};

}  // namespace Lumora
