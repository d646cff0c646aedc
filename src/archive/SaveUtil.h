// Settings and flags that are saved on this device only. They are not part of the player record, so the account's other devices do not get them.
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
    /// Start of a key, to which the account's id is appended. The key tells whether the account agreed to the privacy terms.
    static constexpr const char* keyAgreeProtocol = "AgreeProtocol";
    static constexpr const char* keyLastPid = "LastPid";              ///< id of the account to which the player record on this device belongs
    static constexpr const char* keyEndFirstTeach = "EndFirstTeach";  ///< not a setting, but the key of an event counter (EventRecord.h)
};

/// Reads and writes the settings of this device. To read a key that does not exist gives 0, false or an empty text, and a message in the log. If a
/// key may be missing, ask `HasKey` first.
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

    /// Returns a random name for this installation of the game, by which the saves of different devices can be told apart (SaveHistory.h). The name
    /// is made at the first call, and again if the data folder was copied from another machine.
    static std::string Device();
    /// Gives this installation a new name, see `Device`. Call it when the newest save is lost and the game continues from an older one: the new saves
    /// then can't be confused with the lost ones, which the server may still have.
    static void ForgetDevice();
    /// Returns the operating system's id of this machine, which is the same for all its users and survives a reinstall of the game. It is
    /// confidential: save or send only a hash of it.
    static std::string MachineId();

    /// `PlatformPort::Pid` before the game's server has accepted the first login.
    static constexpr const char* NO_ACCOUNT = "-1";
    static void OnAgreePrivacy();
    static bool HasAgreePrivacy();
};

}  // namespace Vantorel
