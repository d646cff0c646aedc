// Sets up and starts the whole game. The program with the window, the tools that play by a script and the content checker share these functions.
#pragma once

#include <string>
#include <string_view>

#include "engine/Engine.h"

namespace Vantorel {

/// The engine's settings for this game. Content is read from beside the program. Data lies in `dataFolder`; empty: the user's own data folder.
engine::EngineSettings GameSettings(const std::string& dataFolder = "");

/// Locks the data folder until the program ends, even if it crashes: two games with one player record would overwrite each other's progress. Throws
/// if another game has locked it.
void ClaimData(const std::string& dataFolder);

/// Makes battles play layers from tables in place of authored levels: "endless", or "generated" for the chapters. False if there is no such mode.
[[nodiscard]] bool SelectMode(std::string_view name);

/// Opens a panel from wherever the player is, as the link of a task does. False if there is no such panel, or no scene that can show panels.
[[nodiscard]] bool OpenPanel(std::string_view id);

/// The player's account, and the server that keeps a copy of the player record.
struct PlayerHome {
    std::string server;   ///< address of the game's server; empty: there is none
    std::string account;  ///< a name; empty: this machine's own
};

/// Loads the tables, the player record and the first scene. An `Engine` must exist. Throws if a table or the player record can't be read, because
/// nothing can be played without them.
void StartGame(const PlayerHome& home = {});

/// Makes the game play by itself from the start, without films and menu: what the workbook `plan` says (levels/TestPlan.h) or, if that is empty, one
/// level after the other, beginning with `level`. Throws if there is no such plan or level.
void PlayByItself(const std::string& level, const std::string& plan);

}  // namespace Vantorel
