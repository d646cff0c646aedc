// Tells which of two copies of a player record is the later one.
//
// Each record contains how often each device has saved it. A copy that has at least as many saves of every device as another copy contains
// all progress of that copy. If neither of two copies does, two devices have continued from the same record, and only the player can choose
// between them.
#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct SaveHistory {
    engine::OrderedMap<std::string, int> saves;  ///< how often each device has saved the player record; the keys are from `SaveUtil::Device`

    void Count(const std::string& device) { ++saves[device]; }
    /// Whether this copy of the player record contains every save of the other copy. True for equal histories, too.
    bool Holds(const SaveHistory& other) const {
        return std::ranges::all_of(other.saves, [this](const auto& entry) { return saves.Get(entry.first) >= entry.second; });
    }
    /// Makes this copy of the player record count as later than the other one, because the player has chosen it.
    void Supersede(const SaveHistory& other) {
        for (const auto& [device, count] : other.saves) saves.Set(device, std::max(saves.Get(device), count));
    }
    FIELDS(saves)
};

}  // namespace Vantorel
