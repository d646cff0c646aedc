// A named animation with which widgets appear and disappear: they fade, move and change their scale, each for a time of its own. A duration of
// 0 leaves that part out. See `UIConfig::quickTweenList`.
#pragma once

#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Tween.h"

namespace Lumora {

struct FQuickTween {
    std::string id;
    float alphaDuration = 0;
    engine::Ease alphaEase = engine::Ease::OutSine;
    engine::Vector3 localPos;  ///< where the widget starts when it appears, relative to its own position
    float localPosDuration = 0;
    engine::Ease localPosEase = engine::Ease::OutSine;
    engine::Vector3 localScale;  ///< scale with which the widget starts when it appears, as a factor of its own scale
    float localScaleDuration = 0;
    engine::Ease localScaleEase = engine::Ease::OutSine;

    FIELDS(id, alphaDuration, alphaEase, localPos, localPosDuration, localPosEase, localScale, localScaleDuration, localScaleEase)
};

}  // namespace Lumora
