// The whole game on its engine: what the window, the script player and the content checker start alike.
#pragma once

#include <string>
#include <string_view>

#include "engine/Engine.h"

namespace Vantorel {

/// Content lies beside the program; data in the player's own folder, or in `dataFolder` when it is given.
engine::EngineSettings GameSettings(const std::string& dataFolder = "");

/// Battles from now on play layers from tables: "endless", or "generated" for the chapters. False: there is no such mode.
[[nodiscard]] bool SelectMode(std::string_view name);

/// Loads the first scene. The engine exists already. Throws when a table or the player's record cannot be read: nothing can be played
/// without them.
void StartGame();

}  // namespace Vantorel
