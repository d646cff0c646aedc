#include "engine/base/Curve.h"

#include <algorithm>

namespace engine {

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    if (!(time > keys.front().time)) return keys.front().value;  // also when the time is not a number
    if (time >= keys.back().time) return keys.back().value;

    auto right = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
    const CurveKey &a = *(right - 1), &b = *right;
    float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.outSlope + (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.inSlope;
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    float slope = endTime > startTime ? (endValue - startValue) / (endTime - startTime) : 0;
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

}  // namespace engine
