// A number that rises from level to level, or from round to round:
//
//     { "start": 60, "step": 15, "from": { "5": 4 } }      60, 75, 90, 105, 109, 113: from the fifth level on it rises by 4
#pragma once

#include <string>

#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace scribe {

struct Rising {
    float start = 1, step = 0;
    engine::OrderedMap<std::string, float> from;

    /// Returns the number for a level or round. `place`: its position, from 1.
    float At(int place) const {
        float value = start, added = step;
        for (int next = 2; next <= place; ++next) {
            if (const float* changed = from.Find(std::to_string(next))) added = *changed;
            value += added;
        }
        return value;
    }
    FIELDS(start, step, from)
};

}  // namespace scribe
