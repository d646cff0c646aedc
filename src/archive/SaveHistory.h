// Which of two copies of a record is the later one.
//
// Every device counts the player's saves in the record itself, and copies take the counts along. A copy that holds all saves of
// another one came after it. When neither does, two devices have gone on from the same copy, and only the player can choose.
#pragma once

#include <algorithm>
#include <string>

#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct SaveHistory {
    engine::OrderedMap<std::string, int> saves;  ///< by device

    void Count(const std::string& device) { ++saves[device]; }
    bool Holds(const SaveHistory& other) const {
        return std::ranges::all_of(other.saves, [this](const auto& entry) { return saves.Get(entry.first) >= entry.second; });
    }
    /// The player has chosen this copy: from now on it is the later one.
    void Supersede(const SaveHistory& other) {
        for (const auto& [device, count] : other.saves) saves.Set(device, std::max(saves.Get(device), count));
    }
    FIELDS(saves)
};

}  // namespace Vantorel
