// Callbacks by which analytics and crash reports ask the running battle for its state. The battle sets them; outside of battles they are empty.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "core/GameTypes.h"

namespace Vantorel {

struct BattleReport {
    /// Returns the report on the round that is ending: its counts, the level, the player's buffs, the bricks on the field.
    std::function<nlohmann::ordered_json()> round;
    /// Returns the report on the end of the battle.
    std::function<nlohmann::ordered_json(GameState)> finish;
    /// Returns a few lines for crash reports: level plan, level, round, state of the turn.
    std::function<std::string()> context;

    static BattleReport& Get();
};

}  // namespace Vantorel
