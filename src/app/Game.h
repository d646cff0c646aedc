// Sets up and starts the whole game. The program with the window, the tools that play by a script and the content checker share these functions.
#pragma once

#include <string>
#include <string_view>

#include "engine/Engine.h"

namespace Vantorel {

/// Returns the engine's settings for this game. `dataFolder`: the folder for saved data; empty means the default folder of this user. Content is read
/// from the folder "content" beside the program.
engine::EngineSettings GameSettings(const std::string& dataFolder = "");

/// Locks the data folder until the program ends, because two games with one player record would overwrite each other's progress. Throws if another
/// game has locked the folder.
void ClaimData(const std::string& dataFolder);

/// Makes all battles use generated rows of bricks instead of authored levels. `name`: "endless" for battles without an end, "generated" for battles
/// that can be won. Returns false if `name` is neither.
[[nodiscard]] bool SelectMode(std::string_view name);

/// Opens the panel with this id. Tabs of the menu can't be opened during a battle. Returns false only if there is no such panel, if it can't be
/// opened on its own, or if no scene can show panels.
[[nodiscard]] bool OpenPanel(std::string_view id);

/// The player's account, and the server that keeps a copy of the player record.
struct PlayerHome {
    std::string server;  ///< IP address or host name of the game's server; empty: there is none
    std::string account;  ///< name of the player's account; empty: the default account of this machine
};

/// Loads the tables, the player record and the first scene. An `Engine` must exist. Throws if a table can't be read, or the player record's file
/// can't be opened. A damaged player record is replaced by its backup, or by a new one.
void StartGame(const PlayerHome& home = {});

/// Makes the game play by itself, without films and menu. Call it right after `StartGame`. It overwrites the saved progress, so use a separate data
/// folder. `plan`: path of a workbook that lists what to play (battle/levels/TestPlan.h); empty: plays one level after the other, beginning with
/// `level`. Throws if there is no such plan or level.
void PlayByItself(const std::string& level, const std::string& plan);

}  // namespace Vantorel
