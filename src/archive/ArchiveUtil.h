// The player's record: owned here, loaded at the first use, saved after every change, announced to whoever shows it.
//
// The rest of the game changes the record through these operations, never directly. A save writes the whole file safely: a killed
// process leaves the old record or the new one.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "archive/PlayerData.h"
#include "engine/base/Signal.h"

namespace Vantorel {

class ArchiveUtil {
public:
    // --- The record ---
    static Vantorel::PlayerData& PlayerData();
    static TaskArchive& Task() { return PlayerData().task; }
    static ChipArchive& Chip() { return PlayerData().character.chip; }
    static SkillArchive& Skill() { return PlayerData().character.skill; }
    static CircuitBoardArchive& CircuitBoard() { return PlayerData().character.circuitBoard; }
    static RecordData& Record() { return PlayerData().metaData.record; }
    static AfkData& afkData() { return PlayerData().metaData.afkData; }
    static UnlockArchive& UnlockSystemData() { return PlayerData().metaData.unlockArchive; }

    /// `refreshSync`: the save is news: it goes up to the server, and is preferred to older copies.
    static void SaveLocally(bool refreshSync);
    /// All saves within become one, at the end: a killed game has the whole of it or nothing.
    static void SaveTogether(const std::function<void()>& changes);
    static void MakeModify() { SaveLocally(true); }
    static void CharacterChanged();
    static void TaskChanged();
    /// Everything may have changed.
    static void OnSaveChanged();
    static void Reset();
    static void Unlock();
    static int64_t HashCode(std::string_view text) { return HashText(text); }
    /// Brings saves to the disk: at once, or when the last time is a second ago.
    enum class DiskSync { WhenDue, Now };
    static void SyncToDisk(DiskSync when);
    /// The clock is right from now on.
    static void OnTimeTold();

    inline static engine::Signal<> onMaxLevelChanged, onCoinChanged, onVitalityChanged, onItemsChanged, onShopChanged, onAbilityChanged,
        onUnlockBuffsChanged, onViewedBuffsChanged, onSigninChanged, onSaveLocallyChanged, onCharacterChanged, onTaskChanged, onLoginChanged;
    inline static engine::Signal<const std::string&, const NumGroupOfTime&> onRecordUpdate;

    // --- The copy on the server ---
    /// At the end of every frame: a changed record goes up, unless it could destroy another one of the account.
    static void CheckSave();
    static void SaveOnServer();
    static void OnLoginFinished();
    /// The player is back after a while, in which another device may have played on.
    static void OnReturn();
    /// The player touches the screen. After a long rest that is a return, too.
    static void OnTouch();
    /// Counts how often it was settled that this record is the account's own; 0 while that is open. What was asked for before the last time
    /// may have been meant for another record.
    static int Ownership();
    /// No copy lacks anything: the server has every save, if there is a server.
    static bool IsInStep();
    /// Asks for the account's copy. The later one of the two goes on; where each has saves that the other lacks, the player chooses.
    static void CheckPlayerData();
    /// The same after the change to another account, whose copy takes the place of this record.
    static void ReloadPlayerData();
    /// `isNews`: under a new stamp, which the server gets, too.
    static void ReplaceLocalSaving(Vantorel::PlayerData newData, bool isNews = true);
    static void OnPlayerDataLoaded();
    static void OnLogin();
    static engine::Json GetBaseMessage();

    // --- Records of other accounts that have played on this device ---
    /// The current one, for its owner, before another one takes its place.
    static void KeepFor(const std::string& account);
    /// Null when there is none.
    static std::unique_ptr<Vantorel::PlayerData> KeptFor(const std::string& account);
    static void ForgetKept(const std::string& account);

    // --- The running battle ---
    /// The battle installs how its snapshot is made, and reads it by `GameData::Load`.
    inline static std::function<std::string()> makeGameData;
    static void SaveGameData();
    /// Its text; nothing when no battle was left open.
    static std::optional<std::string> LoadGameData();
    static void ClearGameData();
    /// A battle that was left waits for its owner, as the record does.
    static void HandOverBattle(const std::string& from, const std::string& to);

    // --- Progress ---
    static void SetCoinNumber(int number);
    static void SetMaxLevel(int major, int sub);
    /// Position of the furthest level in the main line; -1 when the plan lacks it.
    static int GetMaxMainlineIndex();
    /// The same for tables by progress: the last level that is not beyond the furthest one, at least 0.
    static int GetReachedMainlineIndex();
    /// The level that "Play" opens: the first open one that was never won, else the last one that pays; -1 when the plan has none.
    static int GetNextMainlineIndex();
    static void SetPipeGuide(bool done) { SetFlag(&Vantorel::PlayerData::HasUsePipe, done); }
    static void SetStarGuide(bool done) { SetFlag(&Vantorel::PlayerData::HasUseStar, done); }
    static void SetSkillGuide(bool done) { SetFlag(&Vantorel::PlayerData::HasUseSkill, done); }
    static void SetPortalGuide(bool done) { SetFlag(&Vantorel::PlayerData::PortalGuide, done); }
    static void SetFingerGuide(bool done) { SetFlag(&Vantorel::PlayerData::FingerGuide, done); }
    static void SetTalentGuide(bool done) { SetFlag(&Vantorel::PlayerData::TalentGuide, done); }
    static void SetChestGuide(bool done) { SetFlag(&Vantorel::PlayerData::ChestGuide, done); }
    static void AddItem(ItemType type, int count);
    static void RemoveItem(ItemType type, int count);
    static void SetVitality(int vit, int timestamp, bool sync);
    static void AddVitality(int num);
    static void SubstractVitality(int num);
    static bool HasGuideFinished(const std::string& key);
    static void FinishGuide(const std::string& key);
    static void InsertRecord(const std::string& key, float data, bool save);
    static int LevelVictoryCount(const std::string& name);
    static void LevelVictory(const std::string& name);
    static int LevelStarsCount(const std::string& name);
    static void LevelStars(LevelType type, const std::string& name, int count);
    static int TotalLevelStar(LevelType type);
    /// A value of the record by an expression, for developers: "items[RareEgg] + 2".
    static std::string Eval(std::string_view expression);

    // --- Shop ---
    static ShopData::Data TryGetShopItem(int id);
    static void UpdateShopItem(int id, const ShopData::Data& data, bool save);

    // --- Calendars, activities, money box ---
    struct SigninState {
        bool canSignin = false, canNormalSignin = false;  ///< a claim, or at least doubling today's; a first claim
    };
    static SigninState CanSignin();
    static void Signin(int day, bool isDouble);
    static bool CanActivitySignin();
    static void ActivitySignin();
    static int GetActivityUnlockTime(const std::string& name);  ///< a day ahead for what is not open
    static bool CheckActivityUnlock(const std::string& name);
    static constexpr int NOW = -7;
    static void UpdateActivityUnlock(const std::string& name, int time);
    static bool CheckFirstUnlockActivity(const std::string& name);  ///< true once
    /// Opens what has become due at a panel, if the game has its screen; returns it.
    static std::vector<ExternalSystem> RefreshActivityUnlock(std::string_view panel);
    static int RookieTaskLastTime();
    static int RookieTaskUnlockDay();
    static void SetBActivityData(const std::string& name, bool value);  ///< "Open...": the game's own doing, no news for other devices
    static bool HasBActivityData(const std::string& name);
    static bool MoneyBoxIsOpen();
    static void MoneyBoxAddDiamond(int count);
    struct MoneyBoxProgress {
        int min = 1, max = 1, current = 1;
        bool operator==(const MoneyBoxProgress&) const = default;
    };
    static MoneyBoxProgress MoneyBoxGetProgress();  ///< of an open box; an empty one gets its first gems
    static int MoneyBoxLastTime();
    static void MoneyBoxLevelUp();

    // --- The character ---
    static void UpgradeCharaacterBuff(const BuffData& buff);
    static bool HasPropUnlocked(PropsType type);
    static void UnlockProp(PropsType type);
    static bool HasBuffUnlocked(int id);
    static void UnlockBuff(int id);
    static bool HasBuffViewed(int id);
    static void ViewBuff(int id);
    static int AbilityLevel(UpgrageType type);
    static void UpgradeAbility(UpgrageType type);
    static bool HasSkinUnlocked(CharacterSkin type);
    static bool HasSkinViewed(CharacterSkin type);
    static void SwitchSkin(CharacterSkin type);
    static void UnlockSkin(CharacterSkin type);

private:
    /// A save has been written. With news the server's copy is behind.
    static void OnSaved(bool isNews);
    static void SetFlag(bool Vantorel::PlayerData::* flag, bool value);
};

}  // namespace Vantorel
