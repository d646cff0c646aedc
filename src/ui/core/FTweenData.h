// Duration, delay and ease of an animation. Times are in seconds of unscaled time, which goes on while the game is paused.
#pragma once

#include "engine/scene/Tween.h"

namespace Lumora {

struct FTweenData {
    float duration = 0.2f;
    float delay = 0;
    engine::Ease ease = engine::Ease::OutQuad;

    FIELDS(duration, delay, ease)
};

}  // namespace Lumora
