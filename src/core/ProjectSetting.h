// Settings of the running app, which are not saved. Command-line options set some of them.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

struct ProjectSetting {
    // True until the first brick of this type has appeared since the game was started.
    bool isFirstShowSlimeBrick = true, isFirstShowAddBallBrick = true, isFirstShowAroundBreakBrick = true, isFirstShowClockBrick = true,
         isFirstShowStarBrick = true, isFirstShowSurpriseBrick = true, isFirstShowDialBrick = true, isFirstPowerBrick = true,
         isFirstVirusBrick = true;
    GameMode gameMode = GameMode::NormalMode;
    bool generatedLevels = false;  ///< whether battles in the normal mode, too, play generated rows of bricks instead of the selected level
    EffectQuality effectQuality = EffectQuality::High;
    bool defaultUnlockAll = false;
    /// Disables all requests to the server, and accepts saves whose hash is wrong.
    bool offline = false;

    static constexpr bool skipMenuScene = true, showMainPanel = true, openVitality = true;
    static constexpr int initCoin = 1000;

    static ProjectSetting& Get();
};

}  // namespace Vantorel
