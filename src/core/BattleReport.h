// What the running battle tells analytics and crash reports about itself. The battle installs it; outside of battles it is empty.
#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "core/GameTypes.h"

namespace Vantorel {

struct BattleReport {
    /// The round that ends now: its counts, the level, the run's buffs, the bricks on the field.
    std::function<nlohmann::ordered_json()> round;
    std::function<nlohmann::ordered_json(GameState)> finish;
    /// A few lines: plan, level, round, state of the turn.
    std::function<std::string()> context;

    static BattleReport& Get();
};

}  // namespace Vantorel
