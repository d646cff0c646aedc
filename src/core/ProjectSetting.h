// Settings of the running app, which are not saved. Command-line options set some of them.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

struct ProjectSetting {
    // Whether a kind of brick has not appeared since the game was started.
    bool isFirstShowSlimeBrick = true, isFirstShowAddBallBrick = true, isFirstShowAroundBreakBrick = true, isFirstShowClockBrick = true,
         isFirstShowStarBrick = true, isFirstShowSurpriseBrick = true, isFirstShowDialBrick = true, isFirstPowerBrick = true,
         isFirstVirusBrick = true;
    GameMode gameMode = GameMode::NormalMode;
    bool generatedLevels = false;  ///< plays generated layers in the normal mode, too, instead of the selected level
    EffectQuality effectQuality = EffectQuality::High;
    bool defaultUnlockAll = false;
    /// Disables all requests to the server, and accepts saves whose hash is wrong.
    bool offline = false;

    static constexpr bool skipMenuScene = true, showMainPanel = true, openVitality = true;
    static constexpr int initCoin = 1000;

    static ProjectSetting& Get();
};

}  // namespace Vantorel
