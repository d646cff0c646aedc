// Owns the player record: loads it at the first use, saves it after every change, keeps the copy on the server up to date, and raises signals for
// the screens that show it.
//
// The rest of the game may read the record, but changes it only through these functions, which also save and raise the signals. A save
// replaces the whole file in one step: if the process is killed, the file holds either the old record or the new one.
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
    // --- The player record ---
    static Vantorel::PlayerData& PlayerData();
    static TaskArchive& Task() { return PlayerData().task; }
    static ChipArchive& Chip() { return PlayerData().character.chip; }
    static SkillArchive& Skill() { return PlayerData().character.skill; }
    static CircuitBoardArchive& CircuitBoard() { return PlayerData().character.circuitBoard; }
    static RecordData& Record() { return PlayerData().metaData.record; }
    static AfkData& afkData() { return PlayerData().metaData.afkData; }
    static UnlockArchive& UnlockSystemData() { return PlayerData().metaData.unlockArchive; }

    /// Writes the player record to its file. `refreshSync`: true for new progress, which is then also uploaded to the server; false for changes that
    /// each device makes by itself, such as regenerated stamina.
    static void SaveLocally(bool refreshSync);
    /// Calls `changes` and writes the player record once at the end, instead of at each save inside `changes`. So the file has all of the changes or
    /// none, for example a price together with the goods, even if the process is killed.
    static void SaveTogether(const std::function<void()>& changes);
    static void MakeModify() { SaveLocally(true); }
    /// Saves the player record and raises `onCharacterChanged`. Call it after a change of the character's skills, chips, skins or circuit board.
    static void CharacterChanged();
    static void TaskChanged();
    /// Raises the signals of all parts of the player record. Call it after the whole record was replaced.
    static void OnSaveChanged();
    /// Makes the player record that of a new player, see `PlayerData::Reset`.
    static void Reset();
    /// Unlocks everything in the player record, see `PlayerData::UnlockAll`. For developers.
    static void Unlock();
    static int64_t HashCode(std::string_view text) { return HashText(text); }
    /// How soon `SyncToDisk` acts: `WhenDue` at most once a second, `Now` at every call.
    enum class DiskSync { WhenDue, Now };
    /// Makes the operating system write the last save to the disk, so that it also survives a loss of power.
    static void SyncToDisk(DiskSync when);
    /// Corrects impossible times in the player record. Called when the trusted clock was set.
    static void OnTimeTold();

    inline static engine::Signal<> onMaxLevelChanged, onCoinChanged, onVitalityChanged, onItemsChanged, onShopChanged, onAbilityChanged,
        onUnlockBuffsChanged, onViewedBuffsChanged, onSigninChanged, onSaveLocallyChanged, onCharacterChanged, onTaskChanged, onLoginChanged;
    inline static engine::Signal<const std::string&, const NumGroupOfTime&> onRecordUpdate;

    // --- The player record on the server ---
    // After each login, and when the player returns from a pause, the server's copy of the player record is read and compared before anything is
    // uploaded. Otherwise an older record could overwrite progress that the account has made on another device.

    /// Called at the end of every frame. Sends the next request that is due, to read the server's copy of the player record or to upload the record,
    /// and raises `onSaveLocallyChanged` if the record was saved.
    static void CheckSave();
    /// Uploads the player record without checking whether the server has a later one. `CheckSave` calls it when that is safe.
    static void SaveOnServer();
    /// Called when a login is complete. Requests the account's player record from the server, to compare it with the one on this device.
    static void OnLoginFinished();
    /// Called when the player returns after a pause. Has the server's copy of the player record read again, because the account may have been used on
    /// another device meanwhile.
    static void OnReturn();
    /// Called in each frame in which the player touches the screen. After more than 30 seconds without a touch, calls `OnReturn`.
    static void OnTouch();
    /// Returns 0 until it is known that the player record belongs to the account that is logged in, then a number that is new after each such check.
    /// If it changes between a request to the server and the answer, the answer may belong to another record.
    static int Ownership();
    /// Whether the server has the latest state of the player record. Always true if the game has no server.
    static bool IsInStep();
    /// Reads the account's player record from the server, compares it with the one on this device, and keeps the later one. If each has progress that
    /// the other one lacks, the player chooses.
    static void CheckPlayerData();
    /// For a change of account: replaces the player record by that of the new account, from this device or else from the server. An account that has
    /// neither takes over the current record.
    static void ReloadPlayerData();
    /// Replaces the whole player record, saves it and raises the signals of all its parts. `isNews`: the new record has to be uploaded to the server.
    static void ReplaceLocalSaving(Vantorel::PlayerData newData, bool isNews = true);
    /// Called when the player record was loaded or replaced. Counts a login in it if somebody is logged in.
    static void OnPlayerDataLoaded();
    /// Counts a login in the player record: the days with a login, and the event counter that daily tasks read.
    static void OnLogin();
    /// Returns the JSON fields by which requests to the game server identify the account.
    static engine::Json GetBaseMessage();

    // --- Player records of other accounts that have played on this device ---
    /// Saves the current player record in a separate file for `account`, before another account's record replaces it.
    static void KeepFor(const std::string& account);
    /// Returns the player record that `KeepFor` has saved for an account; null if there is none or it is damaged.
    static std::unique_ptr<Vantorel::PlayerData> KeptFor(const std::string& account);
    static void ForgetKept(const std::string& account);

    // --- The saved state of the running battle ---
    /// Callback that returns the state of the running battle as text. The battle sets it, and reads the text back with `GameData::Load`.
    inline static std::function<std::string()> makeGameData;
    static void SaveGameData();
    /// Returns the saved state of the last battle as text; nothing if no battle was left unfinished.
    static std::optional<std::string> LoadGameData();
    static void ClearGameData();
    /// For a change of account: puts the unfinished battle of the account `from` aside, and restores the one that was put aside for the account `to`.
    static void HandOverBattle(const std::string& from, const std::string& to);

    // --- Progress ---
    static void SetCoinNumber(int number);
    static void SetMaxLevel(int major, int sub);
    /// Returns the index of the player's furthest level in the list of main-line levels; -1 if the list does not contain that level.
    static int GetMaxMainlineIndex();
    /// Returns the index of the last main-line level that is not beyond the player's furthest level; at least 0. Use it for tables whose rows depend
    /// on the player's progress.
    static int GetReachedMainlineIndex();
    /// Returns the index of the main-line level that the button "Play" opens: the first reached one that was never won. If all were won, the last one
    /// that pays for a victory. -1 if there are no main-line levels.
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
    /// Evaluates an expression over fields of the player record, such as "items[RareEgg] + 2". Returns the result, or what is wrong. For developers.
    static std::string Eval(std::string_view expression);

    // --- Shop ---
    static ShopData::Data TryGetShopItem(int id);
    static void UpdateShopItem(int id, const ShopData::Data& data, bool save);

    // --- Calendars, activities, money box ---
    /// Today's reward in the sign-in calendar. `canSignin`: it can still be claimed or doubled. `canNormalSignin`: it was not claimed yet.
    struct SigninState {
        bool canSignin = false, canNormalSignin = false;
    };
    static SigninState CanSignin();
    static void Signin(int day, bool isDouble);
    static bool CanActivitySignin();
    static void ActivitySignin();
    static int GetActivityUnlockTime(const std::string& name);  ///< when the activity opened, in UTC seconds; a day from now if it isn't open
    static bool CheckActivityUnlock(const std::string& name);  ///< whether the activity is open
    static constexpr int NOW = -7;  ///< stands for the current time in `UpdateActivityUnlock`
    /// Sets the time from which an activity is open: UTC seconds, or `NOW`.
    static void UpdateActivityUnlock(const std::string& name, int time);
    /// Returns true only at the first call after an activity has opened for the first time. The home screen then opens the activity's panel by
    /// itself.
    static bool CheckFirstUnlockActivity(const std::string& name);
    /// Opens the activities whose button is on `panel` and whose condition has come true, and returns them. Leaves out activities whose screen the
    /// game does not have.
    static std::vector<ExternalSystem> RefreshActivityUnlock(std::string_view panel);
    static int RookieTaskLastTime();  ///< seconds until the rookie tasks (tasks for new players) disappear
    static int RookieTaskUnlockDay();  ///< number of the current day of the rookie tasks, from 1
    /// Sets and saves a flag of an activity, such as an opened box. Flags named "Open..." are set by the game and not by the player: they are no new
    /// progress, so they cause no upload.
    static void SetBActivityData(const std::string& name, bool value);
    static bool HasBActivityData(const std::string& name);
    static bool MoneyBoxIsOpen();
    static void MoneyBoxAddDiamond(int count);
    struct MoneyBoxProgress {
        int min = 1, max = 1, current = 1;
        bool operator==(const MoneyBoxProgress&) const = default;
    };
    /// Returns the number of diamonds in the money box, with its minimum and maximum. An empty box is first filled to the minimum.
    static MoneyBoxProgress MoneyBoxGetProgress();
    static int MoneyBoxLastTime();  ///< seconds until a full money box disappears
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
    /// Called after each save. `isNews`: the save contains new progress, so it has to be uploaded.
    static void OnSaved(bool isNews);
    static void SetFlag(bool Vantorel::PlayerData::* flag, bool value);
};

}  // namespace Vantorel
