// Fixed values shared by many parts of the game, project switches, and texts by key.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/GameTypes.h"
#include "engine/base/Locale.h"
#include "engine/base/Math.h"

namespace Vantorel {

/// The game server. Without an address there is none: nothing is asked or uploaded, and the clock is the device's.
class HttpConst {
public:
    static std::string updateUrl() { return Url("update_account_data", GetRandomPort()); }
    static std::string queryUrl() { return Url("query_account_data", GetRandomPort()); }
    static std::string timeUrl() { return Url("query_server_time", GetRandomPort()); }
    static std::string LogUrl() { return Url("add_client_log", GetRandomPort()); }
    static std::string LogCommonUrl() { return Url("log_common", GetRandomPort()); }
    static std::string AccountCheckUrl() { return Url("login_by_account", GetRandomPort()); }
    static std::string updateRankUrl() { return Url("update_rank", GetRankPort()); }
    static std::string queryRankUrl() { return Url("query_rank", GetRankPort()); }
    static std::string paymentUrl() { return Url("query_not_shipped_payment", 52940); }

    static int GetRandomPort();  ///< 52000 to 52039
    static int GetRankPort() { return 52910; }
    /// Newer levels.
    static std::string contentUrl(std::string_view file) { return Url(file, 52900); }
    static int GetServerId();
    static const std::string& GetServerName();

    inline static std::string ip;
    static bool HasServer() { return !ip.empty(); }

private:
    static std::string Url(std::string_view path, int port);
};

/// What the elements began with. The numbers that count stand in content/Data/ElementTable.json, and those that buffs change at the top of
/// content/buffs.json.
struct ElementConst {
    static constexpr int FIRING_DAMAGE = 5;
    static constexpr bool JUST_FIRST_COLLITION = false;
    static constexpr float THUNDER_DURATION_DELAY_TIME = 0.4f;
    static constexpr bool THUNDER_CANCEL_BUFF = false;
    static constexpr bool AIRFLOW_DAMAGE = true;
    static constexpr float AIRFLOW_SPEED = 6;
    static constexpr float AIRFLOW_MOVE_LENGTH = 6;
    static constexpr int ONE_CONVERSION_COIN = 2;
    /// The character-skill item of each element.
    static ItemType ItemOf(ElementType element);
    /// Rounds that a debuff lasts.
    static int DurationOf(DebuffType debuff) { return debuff == DebuffType::Firing ? 3 : debuff == DebuffType::Freezing ? 2 : 0; }
};

/// Mechanisms of the first chapter: times in seconds, angles in degrees.
struct Level1Const {
    static constexpr float INHALE_SWITCH_TIME_MIN = 0.3f, INHALE_SWITCH_TIME_MAX = 0.5f;
    static constexpr bool PORTAL_HAS_CD = true;
    static constexpr float PORTAL_CD_TIME = 0.1f;
    static constexpr int VALVE_HP = 50;
    static constexpr float INHALE_DEGREE = 60, EXTENSION_TIME = 0.5f;
    static constexpr engine::Vector2 LEFT_PORTAL_POS{-2.44f, -2.16f}, RIGHT_PORTAL_POS{2.44f, -2.16f};
};

/// Switches of the running app; the first-appearance flags are not saved.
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

/// Texts by key, in the selected locale.
class Language {
public:
    static constexpr const char *UnLockAfterHint = "100171", *EnergyNotFullHint = "100172", *LimitPropUseTimeHint = "100173",
                                *CoinNotEnoughHint = "100174", *PropNotEnoughHint = "100175", *DiamondNotEnoughHint = "100176",
                                *SightingLineOpenHint = "100177", *RequireAdHint = "100178", *LimitPurchaseTimeHint = "100173",
                                *AdNotReady = "AD_NOT_READY", *OpenChestToGetChip = "OPEN_CHEST_TO_GET_CHIP", *Logout = "100043",
                                *IsLocked = "120093", *AlreadyBought = "100019", *Yes = "100065", *No = "100084", *LeaveBattle = "120066",
                                *Round = "120085", *Boss = "120097", *EndlessLevel = "100045",
                                *Praise = "100134", *ChooseBuff = "SKILL_CHOOSE_TOOLTIP", *GameNotOpen = "GAME_NOTOPEN";

    static std::string GetTextByKey(std::string_view key) { return Texts().Get(key); }
    /// A number as the language writes it, from the English way: "1,234.5" is "1.234,5" in German.
    static std::string Number(const std::string& english);
    static bool IsChinese() { return Texts().Selected() == "zh-Hans"; }
    static bool IsEnglish() { return Texts().Selected() == "en"; }
    /// All locales of content/texts, loaded at the first use; "en" first.
    static engine::LocalTexts& Texts();
};

}  // namespace Vantorel
