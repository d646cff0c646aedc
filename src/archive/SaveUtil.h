// Settings and flags of this device. They are not part of the player record: the account's other devices do not get them.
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
    static constexpr const char* keyAgreeProtocol = "AgreeProtocol";  ///< start of a key; the account's id is appended
    static constexpr const char* keyLastPid = "LastPid";              ///< the account that the player record on this device belongs to
    static constexpr const char* keyEndFirstTeach = "EndFirstTeach";  ///< not a setting, but the key of an event counter (EventRecord.h)
};

/// Reads and writes the settings of this device. Reading a key that does not exist logs that and returns 0, false or an empty text; ask `HasKey`
/// first if a key may be missing.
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

    /// Returns the random name under which this installation counts its saves (SaveHistory.h). Created at the first use, and anew if the
    /// data folder was copied from another machine.
    static std::string Device();
    /// Makes the next call of `Device` create a new name. Needed after a return to an older save: under the old name its next saves could
    /// not be told from those that the server already has.
    static void ForgetDevice();
    /// Returns the operating system's id of this machine: the same for all its users, also after a reinstall of the game. It is
    /// confidential: save or send only a hash of it.
    static std::string MachineId();

    static void OnAgreePrivacy();
    static bool HasAgreePrivacy();
};

}  // namespace Vantorel
