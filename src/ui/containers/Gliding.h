// Computes how scrolled or rotated content moves along one axis: it springs to a goal, coasts (slides on after a swipe) until it is slow, or follows
// a finger. Positions are in units or degrees, speeds in units or degrees a second. Used by UBaseScrollTool.h and URotateTool.h.
#pragma once

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace Lumora {

struct Gliding {
    float stopSpeed;  ///< in units or degrees a second; content that moves more slowly stops
    float elasticity;  ///< seconds in which content that springs to a goal covers about 60 % of the way
    float deceleration;  ///< the fraction of its speed that coasting content keeps after one second

    void Spring(float& place, float goal, float& speed, float seconds) const {
        place = engine::SmoothDamp(place, goal, speed, elasticity, seconds);
        // A low speed alone isn't enough: content that was flung past an edge is slow where it turns round, but still far from its goal.
        if (std::abs(speed) >= stopSpeed || std::abs(goal - place) > stopSpeed * elasticity) return;
        speed = 0;
        place = goal;
    }
    void Coast(float& place, float& speed, float seconds) const {
        speed *= std::pow(deceleration, seconds);
        if (std::abs(speed) < stopSpeed) speed = 0;
        place += speed * seconds;
    }
    /// Updates the smoothed speed of content that a finger drags. `way`: how far the content has moved in this frame, which took `seconds`.
    static void Follow(float& speed, float way, float seconds, float maxSpeed) {
        speed += (way / seconds - speed) * std::clamp(10 * seconds, 0.0f, 1.0f);
        speed = std::clamp(speed, -maxSpeed, maxSpeed);
    }
    /// Returns how far content moves past its edge when a finger pulls it `over` units past that edge. The farther the pull, the more the content
    /// lags behind the finger.
    static float Resistance(float over, float viewSize) {
        if (viewSize <= 0) return 0;
        return std::copysign((1 - 1 / (std::abs(over) * 0.55f / viewSize + 1)) * viewSize, over);
    }
};

}  // namespace Lumora
