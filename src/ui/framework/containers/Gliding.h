// How content moves by itself, along an axis or round a circle: it springs to a goal, or coasts until it is slow. Speeds are units a second.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace Lumora {

struct Gliding {
    float stopSpeed;      ///< what is slower stops
    float elasticity;     ///< seconds of a spring
    float deceleration;   ///< the share of its speed that is left after a second

    void Spring(float& place, float goal, float& speed, float seconds) const {
        place = engine::SmoothDamp(place, goal, speed, elasticity, seconds);
        // Slow alone is not enough: a fling that turns round behind an edge is slow for a moment, far from its goal.
        if (std::abs(speed) >= stopSpeed || std::abs(goal - place) > stopSpeed * elasticity) return;
        speed = 0;
        place = goal;
    }
    void Coast(float& place, float& speed, float seconds) const {
        speed *= std::pow(deceleration, seconds);
        if (std::abs(speed) < stopSpeed) speed = 0;
        place += speed * seconds;
    }
    /// The speed of content that a finger moves, smoothed; `way` is that of this frame.
    static void Follow(float& speed, float way, float seconds, float maxSpeed) {
        speed += (way / seconds - speed) * std::clamp(10 * seconds, 0.0f, 1.0f);
        speed = std::clamp(speed, -maxSpeed, maxSpeed);
    }
    /// How much of a pull past an edge is held back.
    static float Resistance(float over, float viewSize) {
        if (viewSize <= 0) return 0;
        return std::copysign((1 - 1 / (std::abs(over) * 0.55f / viewSize + 1)) * viewSize, over);
    }
};

}  // namespace Lumora
