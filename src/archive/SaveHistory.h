// `SaveHistory` tells which of two copies of a player record is the later one.
//
// Each record contains how often each device has saved it. If a copy has at least as many saves of every device as another copy, it contains all
// progress of that copy. If neither copy does, two devices have continued from the same record, and only the player can choose between the copies.
#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct SaveHistory {
    engine::OrderedMap<std::string, int> saves;  ///< how often each device has saved new progress, by the device's name (`SaveUtil::Device`)

    void Count(const std::string& device) { ++saves[device]; }
    /// Whether this copy of the player record contains every save of the copy `other`. Also true if both histories are equal.
    bool Holds(const SaveHistory& other) const {
        return std::ranges::all_of(other.saves, [this](const auto& entry) { return saves.Get(entry.first) >= entry.second; });
    }
    /// Called when the player has chosen this copy of the player record. From the next save on, it counts as later than the copy `other`.
    void Supersede(const SaveHistory& other) {
        for (const auto& [device, count] : other.saves) saves.Set(device, std::max(saves.Get(device), count));
    }
    FIELDS(saves)
};

}  // namespace Vantorel
