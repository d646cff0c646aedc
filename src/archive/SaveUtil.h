// Settings and markers of this device, which do not travel with the player's record.
#pragma once

#include <string>
#include <string_view>

namespace Vantorel {

struct SaveConst {
    static constexpr const char *keyVictoryCount = "VictoryCount", *keyPlanPath = "PlanName", *keyIsMuted = "IsMuted",
                                *keyHighQuality = "HighQuality", *keyFirstLogin = "FirstLogin", *keyEverEnterGame = "EverEnterGame",
                                *keyPlayTime = "PlayTime", *keyFirstEnterTime = "FirstEnterTime", *keyChallengeRank = "ChallengeRank",
                                *keyEndlessRank = "EndlessRank", *keySightingLineReflect = "SightingLineReflect",
                                *keySkillQuickFull = "SkillQuickFull", *keyInitSightingLineReflect = "InitSightingLineReflect",
                                *keyLanguage = "Language", *keyDevice = "Device";
    static constexpr const char* keyAgreeProtocol = "AgreeProtocol";  ///< followed by the account's id
    static constexpr const char* keyLastPid = "LastPid";              ///< the account whose record lies here
    static constexpr const char* keyEndFirstTeach = "EndFirstTeach";  ///< an event counter
};

/// Reading an absent key says so in the log; who expects that asks `HasKey` first.
class SaveUtil {
public:
    static bool HasKey(std::string_view key);
    static int GetInt(std::string_view key);
    static void SetInt(std::string_view key, int value);
    static float GetFloat(std::string_view key);
    static void SetFloat(std::string_view key, float value);
    static std::string GetString(std::string_view key);
    static void SetString(std::string_view key, std::string value);
    static bool GetBool(std::string_view key);
    static void SetBool(std::string_view key, bool value) { SetInt(key, value ? 1 : 0); }

    /// This installation's name in the history of saves: drawn at its first use on this machine.
    static std::string Device();
    static void ForgetDevice();
    /// The same for all who play on this machine, also after a reinstall. Tell nobody: only ever a hash of it.
    static std::string MachineId();

    static void OnAgreePrivacy();
    static bool HasAgreePrivacy();
};

}  // namespace Vantorel
