// The game's texts by their keys, in the selected language.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/Locale.h"

namespace Vantorel {

class Language {
public:
    static constexpr const char *UnLockAfterHint = "100171", *EnergyNotFullHint = "100172", *LimitPropUseTimeHint = "100173",
                                *CoinNotEnoughHint = "100174", *PropNotEnoughHint = "100175", *DiamondNotEnoughHint = "100176",
                                *SightingLineOpenHint = "100177", *RequireAdHint = "100178", *LimitPurchaseTimeHint = "100173",
                                *AdNotReady = "AD_NOT_READY", *OpenChestToGetChip = "OPEN_CHEST_TO_GET_CHIP", *Logout = "100043",
                                *IsLocked = "120093", *AlreadyBought = "100019", *Yes = "100065", *No = "100084", *LeaveBattle = "120066",
                                *Round = "120085", *Boss = "120097", *EndlessLevel = "100045", *RemainingRounds = "100125", *Praise = "100134",
                                *ChooseBuff = "SKILL_CHOOSE_TOOLTIP", *GameNotOpen = "GAME_NOTOPEN", *NothingToSweep = "nothing_to_sweep",
                                *LeaveRun = "leave_run";

    static std::string GetTextByKey(std::string_view key) { return Texts().Get(key); }
    /// Converts a number from the English notation to the notation of the selected language: "1,234.5" becomes "1.234,5" in German.
    static std::string Number(const std::string& english);
    static bool IsChinese() { return Texts().Selected() == "zh-Hans"; }
    static bool IsEnglish() { return Texts().Selected() == "en"; }
    /// Returns the texts of all languages, which are loaded from content/texts at the first call. English is the fallback for missing texts.
    static engine::LocalTexts& Texts();
};

}  // namespace Vantorel
