// A curve over time, given by keys. Between two keys it is a cubic polynomial that has the values and slopes of both keys.
#pragma once

#include <vector>

#include "engine/base/Fields.h"

namespace engine {

struct CurveKey {
    float time = 0, value = 0, inSlope = 0, outSlope = 0;
    bool operator==(const CurveKey&) const = default;
    LIST_FIELDS(time, value, inSlope, outSlope)
};

struct Curve {
    std::vector<CurveKey> keys;  ///< must be sorted by time

    /// Returns the curve's value at `time`. Before the first key and after the last one, the value stays constant. Without keys it is 0.
    float Evaluate(float time) const;
    float LastTime() const { return keys.empty() ? 0 : keys.back().time; }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    bool operator==(const Curve&) const = default;

    FIELDS(keys)
};

}  // namespace engine
