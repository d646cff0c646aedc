// How long a change takes, when it begins and how it moves. In seconds of the player's time: it goes on while the game pauses.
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
