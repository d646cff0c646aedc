// A curve through keys with slopes, cubic between them.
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
    std::vector<CurveKey> keys;  ///< sorted by time

    /// Before the first and after the last key that key's value; an empty curve gives 0.
    float Evaluate(float time) const;
    float LastTime() const { return keys.empty() ? 0 : keys.back().time; }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    bool operator==(const Curve&) const = default;

    FIELDS(keys)
};

}  // namespace engine
