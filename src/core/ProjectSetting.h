// Settings of the running program. They are not saved; only `effectQuality` is a copy of a choice that the player has saved. Some can be set by
// command-line options.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

struct ProjectSetting {
    // True until the first brick of this type appears after the start of the program. Meant for a text that explains the type then, but no such text
    // is ever shown.
    bool isFirstShowSlimeBrick = true, isFirstShowAddBallBrick = true, isFirstShowAroundBreakBrick = true, isFirstShowClockBrick = true,
         isFirstShowStarBrick = true, isFirstShowSurpriseBrick = true, isFirstShowDialBrick = true, isFirstPowerBrick = true,
         isFirstVirusBrick = true;
    GameMode gameMode = GameMode::NormalMode;
    bool generatedLevels = false;  ///< whether normal battles play generated rows of bricks instead of the selected level
    EffectQuality effectQuality = EffectQuality::High;
    /// For developers: until the player has begun his first battle, each start of the game unlocks levels and skins (`PlayerData::UnlockAll`). The
    /// "+" beside the stamina gives 10 points.
    bool defaultUnlockAll = false;
    /// Keeps the player record on this device: it is neither uploaded to the server nor compared with the copy there. Also accepts a record that
    /// was edited by hand.
    bool offline = false;

    static constexpr bool skipMenuScene = true, showMainPanel = true, openVitality = true;
    static constexpr int initCoin = 1000;

    static ProjectSetting& Get();
};

}  // namespace Vantorel
