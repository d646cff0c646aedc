// Owns the player record, in which the player's progress is saved: loads the record at the first use, writes it to its file, keeps the copy on the
// server up to date, and raises signals when parts of the record change.
//
// To change the record, call these functions: they also save it and raise the signals. Code that changes a field directly has to call `MakeModify`
// afterwards, which saves. A save replaces the whole file in one step: if the process is killed, the file holds either the old record or the new one.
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
    /// Raises the signals that make screens show the current player record. Call it after the whole record was replaced.
    static void OnSaveChanged();
    /// Resets the player record to that of a new player (`PlayerData::Reset`) and saves it.
    static void Reset();
    /// Unlocks levels and skins and gives the player many items (`PlayerData::UnlockAll`), and saves that. For developers.
    static void Unlock();
    static int64_t HashCode(std::string_view text) { return HashText(text); }
    /// When `SyncToDisk` returns: `WhenDue` immediately, `Now` once the last save is on the disk.
    enum class DiskSync { WhenDue, Now };
    /// Makes the operating system write the last save to the disk, so that it also survives a loss of power. `WhenDue` is for every frame: half a
    /// second after a save it starts the writing on another thread, because a slow disk takes longer than a frame.
    static void SyncToDisk(DiskSync when);
    /// Called when the trusted clock (GameUtil.h) was set. Corrects times in the player record that are in the future or before the game's release.
    static void OnTimeTold();

    inline static engine::Signal<> onMaxLevelChanged, onCoinChanged, onVitalityChanged, onItemsChanged, onShopChanged, onAbilityChanged,
        onUnlockBuffsChanged, onViewedBuffsChanged, onSigninChanged, onSaveLocallyChanged, onCharacterChanged, onTaskChanged, onLoginChanged;
    inline static engine::Signal<const std::string&, const NumGroupOfTime&> onRecordUpdate;

    // --- The player record on the server ---
    // After each login, and when the player returns from a pause, the server's copy of the player record is read and compared before anything is
    // uploaded for the account. Otherwise an older record could overwrite progress that the account has made on another device.

    /// Called at the end of every frame. Starts the next request to the server that is due: to read its copy of the player record, or to upload the
    /// record. Raises `onSaveLocallyChanged` if the record was saved since the last call.
    static void CheckSave();
    /// Uploads the player record without checking whether the server has a later one. `CheckSave` calls it when that is safe.
    static void SaveOnServer();
    /// Called when a login is complete, and records it (`OnLogin`). The account's own player record may replace the current one, during this call or
    /// when the server answers.
    static void OnLoginFinished();
    /// Called when the account may have been used on another device meanwhile, as when the app returns from the background. The server's copy of the
    /// player record is then read and compared again before the next upload.
    static void OnReturn();
    /// Called in each frame in which the player touches the screen. If the last touch was more than 30 seconds ago, calls `OnReturn`.
    static void OnTouch();
    /// Returns a number that changes when the player record may have been replaced. Compare the numbers before and after a request to the server: if
    /// they differ, ignore the answer. 0 while it isn't known whether the record belongs to the account that is logged in.
    static int Ownership();
    /// Whether the server has the latest state of the player record. Always true if the game has no server.
    static bool IsInStep();
    /// Requests the account's player record from the server, compares it with the one on this device, and keeps the later one. If each has progress
    /// that the other one lacks, the player chooses. If he has won nothing on this device yet, the server's record is kept without asking.
    static void CheckPlayerData();
    /// Replaces the player record after a change of account. If the new account's record was kept on this device, loads it and calls
    /// `CheckPlayerData`; else takes the one on the server. If there is neither, the new account takes over the current record.
    static void ReloadPlayerData();
    /// Replaces the whole player record, saves it, makes the screens show it, and switches to the home tab. `isNews`: the new record has to be
    /// uploaded to the server.
    static void ReplaceLocalSaving(Vantorel::PlayerData newData, bool isNews = true);
    /// Called when the player record was loaded or replaced, and after a login. If somebody is logged in, calls `OnLogin`.
    static void OnPlayerDataLoaded();
    /// Notes in the player record that the player is logged in now, and counts the days with a login.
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
    /// Callback that returns the state of the running battle as text, for `SaveGameData`. The battle sets it, and reads the saved text with
    /// `GameData::Load`.
    inline static std::function<std::string()> makeGameData;
    static void SaveGameData();
    /// Returns the state of the unfinished battle as text, as `SaveGameData` has saved it; nothing if there is none.
    static std::optional<std::string> LoadGameData();
    static void ClearGameData();
    /// Called when the account changes from `from` to `to`. Keeps the unfinished battle of `from` in a separate file, and restores the one that was
    /// kept for `to`.
    static void HandOverBattle(const std::string& from, const std::string& to);

    // --- Progress ---
    static void SetCoinNumber(int number);
    static void SetMaxLevel(int major, int sub);
    /// Returns the index of the furthest main-line level that the player has reached; -1 if the list of levels does not contain it.
    static int GetMaxMainlineIndex();
    /// Returns the index of the furthest main-line level that the player has reached. If the list of levels does not contain it, returns the index of
    /// the last level before it.
    static int GetReachedMainlineIndex();
    /// Returns the index of the level that the button "Play" opens: the furthest main-line level that the player has reached. If he has won it, or if
    /// it doesn't exist any more, returns the last reached level that gives a reward for a victory. -1 if there are no main-line levels.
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
    /// What the player can do today in the seven-day sign-in calendar. `canNormalSignin`: claim a reward. `canSignin`: claim a reward, or watch an
    /// advert to double the one that he got today.
    struct SigninState {
        bool canSignin = false, canNormalSignin = false;
    };
    static SigninState CanSignin();
    static void Signin(int day, bool isDouble);
    static bool CanActivitySignin();
    static void ActivitySignin();
    /// Returns when the activity opened, in UTC seconds. If it hasn't opened yet, returns a time in the future, so that it counts as closed.
    static int GetActivityUnlockTime(const std::string& name);
    static bool CheckActivityUnlock(const std::string& name);  ///< whether the activity has opened; stays true after its end
    static constexpr int NOW = -7;  ///< as the `time` of `UpdateActivityUnlock`: the moment of the call
    /// Sets and saves the time from which an activity is open: UTC seconds, or `NOW`. The first call for an activity also marks it as new, see
    /// `CheckFirstUnlockActivity`.
    static void UpdateActivityUnlock(const std::string& name, int time);
    /// Returns true only at the first call after an activity has opened for the first time. The home scene uses this to open the panels of some new
    /// activities by itself.
    static bool CheckFirstUnlockActivity(const std::string& name);
    /// Unlocks the activities whose condition has come true, and returns the newly unlocked ones. Only looks at activities whose button is on `panel`
    /// (a panel id).
    static std::vector<ExternalSystem> RefreshActivityUnlock(std::string_view panel);
    static int RookieTaskLastTime();  ///< seconds until the rookie tasks (tasks for new players) disappear; negative afterwards
    static int RookieTaskUnlockDay();  ///< which day of the rookie tasks (tasks for new players) it is, from 1; each lasts 24 hours
    /// Sets and saves a flag of an activity, for example that the player has claimed a box of rewards. Flags whose name begins with "Open" cause no
    /// upload to the server. Two of them make the home scene open a sign-in calendar by itself.
    static void SetBActivityData(const std::string& name, bool value);
    static bool HasBActivityData(const std::string& name);
    /// Whether the player has a money box, which collects diamonds for him. Always false in the game: no player can unlock the money box.
    static bool MoneyBoxIsOpen();
    static void MoneyBoxAddDiamond(int count);
    struct MoneyBoxProgress {
        int min = 1, max = 1, current = 1;
        bool operator==(const MoneyBoxProgress&) const = default;
    };
    /// Returns how many diamonds the money box contains, and how many it contains at least and at most. Fills an empty box to the minimum first. If
    /// the player has no money box, all three numbers are 1.
    static MoneyBoxProgress MoneyBoxGetProgress();
    static int MoneyBoxLastTime();  ///< not used: seconds until a full money box would disappear; negative if the box isn't full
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
