// Callbacks that describe the running battle for analytics and crash reports. They are empty until the first battle has set them. Outside of battles
// only `context` may be called.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "core/GameTypes.h"

namespace Vantorel {

struct BattleReport {
    /// Returns the report that is sent when a battle starts and at the end of each round: the round's counters, the level, the player's buffs, and
    /// the bricks on the field.
    std::function<nlohmann::ordered_json()> round;
    /// Returns the report that is sent when the battle ends or is interrupted, for example by a pause. The argument tells the reason.
    std::function<nlohmann::ordered_json(GameState)> finish;
    /// Returns four lines of text for crash reports: the folder of the level files, the level, the round, and the state of the turn.
    std::function<std::string()> context;

    static BattleReport& Get();
};

}  // namespace Vantorel
