// The whole game on its engine: what the window, the script player and the content checker start alike.
#pragma once

#include <string>
#include <string_view>

#include "engine/Engine.h"

namespace Vantorel {

/// Content lies beside the program; data in the player's own folder, or in `dataFolder` when it is given.
engine::EngineSettings GameSettings(const std::string& dataFolder = "");

/// Two games over one record would write over each other's progress: keeps the data folder for this one until the program has ended, however
/// it does. Throws when another one has it.
void ClaimData(const std::string& dataFolder);

/// Battles from now on play layers from tables: "endless", or "generated" for the chapters. False: there is no such mode.
[[nodiscard]] bool SelectMode(std::string_view name);

/// Goes to a panel from wherever the player is, in the way of a task's link. False: there is no such panel, or no screen that it could open on.
[[nodiscard]] bool OpenPanel(std::string_view id);

/// Who plays, and where the record is kept besides this device.
struct PlayerHome {
    std::string server;   ///< address of the game's server; empty: there is none
    std::string account;  ///< a name; empty: this machine's own
};

/// Loads the first scene. The engine exists already. Throws when a table or the player's record cannot be read: nothing can be played
/// without them.
void StartGame(const PlayerHome& home = {});

/// From the start on, without films and menu: a plan (levels/TestPlan.h), or one level after the other. Throws when there is no such plan or level.
void PlayByItself(const std::string& level, const std::string& plan);

}  // namespace Vantorel
