// Switches of the running app; the first-appearance flags are not saved.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

struct ProjectSetting {
    bool isFirstShowSlimeBrick = true, isFirstShowAddBallBrick = true, isFirstShowAroundBreakBrick = true, isFirstShowClockBrick = true,
         isFirstShowStarBrick = true, isFirstShowSurpriseBrick = true, isFirstShowDialBrick = true, isFirstPowerBrick = true,
         isFirstVirusBrick = true;
    GameMode gameMode = GameMode::NormalMode;
    bool generatedLevels = false;  ///< also in the normal mode
    EffectQuality effectQuality = EffectQuality::High;
    bool defaultUnlockAll = false;
    /// Skips the check of the save and all traffic with the server.
    bool offline = false;

    static constexpr bool skipMenuScene = true, showMainPanel = true, openVitality = true;
    static constexpr int initCoin = 1000;

    static ProjectSetting& Get();
};

}  // namespace Vantorel
