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
    // --- The record ---
    static Vantorel::PlayerData& PlayerData();
    static TaskArchive& Task() { return PlayerData().task; }
    static ChipArchive& Chip() { return PlayerData().character.chip; }
    static SkillArchive& Skill() { return PlayerData().character.skill; }
    static CircuitBoardArchive& CircuitBoard() { return PlayerData().character.circuitBoard; }
    static RecordData& Record() { return PlayerData().metaData.record; }
    static AfkData& afkData() { return PlayerData().metaData.afkData; }
    static UnlockArchive& UnlockSystemData() { return PlayerData().metaData.unlockArchive; }

    /// Writes the record to its file. `refreshSync`: the save contains new progress. Then it gets a new time, counts in the history of
    /// saves, and is uploaded to the server. Pass false for changes that each device makes by itself, such as regenerated stamina.
    static void SaveLocally(bool refreshSync);
    /// Calls `changes` and writes the record once at the end, instead of at each save inside. So a killed process leaves all of the changes
    /// in the file or none, for example a price together with the goods.
    static void SaveTogether(const std::function<void()>& changes);
    static void MakeModify() { SaveLocally(true); }
    /// Saves, and announces that the character's skills, chips, skins or circuit board have changed.
    static void CharacterChanged();
    static void TaskChanged();
    /// Announces that everything may have changed. Call it after the whole record was replaced.
    static void OnSaveChanged();
    /// Starts the record anew, see `PlayerData::Reset`.
    static void Reset();
    /// Unlocks everything, see `PlayerData::UnlockAll`.
    static void Unlock();
    static int64_t HashCode(std::string_view text) { return HashText(text); }
    /// Makes the operating system write the last save to the disk, so that it also survives a loss of power. `WhenDue`: at most once a
    /// second.
    enum class DiskSync { WhenDue, Now };
    static void SyncToDisk(DiskSync when);
    /// Called when the trusted clock was set: corrects impossible times in the record.
    static void OnTimeTold();

    inline static engine::Signal<> onMaxLevelChanged, onCoinChanged, onVitalityChanged, onItemsChanged, onShopChanged, onAbilityChanged,
        onUnlockBuffsChanged, onViewedBuffsChanged, onSigninChanged, onSaveLocallyChanged, onCharacterChanged, onTaskChanged, onLoginChanged;
    inline static engine::Signal<const std::string&, const NumGroupOfTime&> onRecordUpdate;

    // --- The copy on the server ---
    // After each login, and when the player returns from a pause, the server's copy is read and compared before anything is uploaded.
    // Otherwise an older record could overwrite progress that the account has made on another device.

    /// Called at the end of every frame. Starts the next request that is due, to read the server's copy or to upload the record; and raises
    /// `onSaveLocallyChanged` if the record was saved.
    static void CheckSave();
    /// Uploads the record without any check. `CheckSave` calls it when that is safe.
    static void SaveOnServer();
    /// Called when a login is complete: the server's copy of this account has to be read.
    static void OnLoginFinished();
    /// Called when the player returns after a pause. Another device may have played on meanwhile, so the server's copy has to be read again.
    static void OnReturn();
    /// Called in each frame in which the player touches the screen. The first touch after more than 30 seconds counts as a return.
    static void OnTouch();
    /// Returns a number that changes each time the record was found to belong to the account; 0 while that is not known yet. If it has
    /// changed between a request to the server and the answer, the answer may belong to another record.
    static int Ownership();
    /// Whether the server's copy has every save of this record. Always true if the game has no server.
    static bool IsInStep();
    /// Reads the account's copy from the server and keeps the later one of the two records. If each contains saves that the other one
    /// lacks, the player chooses.
    static void CheckPlayerData();
    /// Replaces the record of the last account by that of the new one: the one kept on this device, else the server's copy. An account that
    /// has neither takes over the current record.
    static void ReloadPlayerData();
    /// Replaces the whole record, saves it and announces the change. `isNews`: as `refreshSync` of `SaveLocally`.
    static void ReplaceLocalSaving(Vantorel::PlayerData newData, bool isNews = true);
    /// Called when a record was loaded or replaced. Counts the login for it, if somebody is logged in.
    static void OnPlayerDataLoaded();
    /// Counts a login: the days of login, and the counter that daily tasks read.
    static void OnLogin();
    /// Returns the fields by which requests to the game server identify the account.
    static engine::Json GetBaseMessage();

    // --- Records of other accounts that have played on this device ---
    /// Saves the current record in a file of its own for the account that it belongs to, before another record replaces it.
    static void KeepFor(const std::string& account);
    /// Returns the record that was kept for an account; null if there is none or it is damaged.
    static std::unique_ptr<Vantorel::PlayerData> KeptFor(const std::string& account);
    static void ForgetKept(const std::string& account);

    // --- The saved state of the running battle ---
    /// Returns the current state of the battle as text. The battle installs it, and reads the text back with `GameData::Load`.
    inline static std::function<std::string()> makeGameData;
    static void SaveGameData();
    /// Returns the saved text; nothing if no battle was left unfinished.
    static std::optional<std::string> LoadGameData();
    static void ClearGameData();
    /// For a change of account: puts the unfinished battle of `from` aside, and brings back the one that was put aside for `to`.
    static void HandOverBattle(const std::string& from, const std::string& to);

    // --- Progress ---
    static void SetCoinNumber(int number);
    static void SetMaxLevel(int major, int sub);
    /// Returns the index of the player's furthest level in the main line; -1 if the current plan does not contain that level.
    static int GetMaxMainlineIndex();
    /// Returns the index of the last main-line level that is not beyond the player's furthest level; at least 0. For tables by progress.
    static int GetReachedMainlineIndex();
    /// Returns the index of the main-line level that the button "Play" opens: the first reached one that was never won. If all were won, the
    /// last one that pays for a victory. -1 if the plan has no levels.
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
    /// Evaluates an expression over fields of the record, such as "items[RareEgg] + 2". Returns the result, or what is wrong. For developers.
    static std::string Eval(std::string_view expression);

    // --- Shop ---
    static ShopData::Data TryGetShopItem(int id);
    static void UpdateShopItem(int id, const ShopData::Data& data, bool save);

    // --- Calendars, activities, money box ---
    /// `canSignin`: today's reward can still be claimed or doubled. `canNormalSignin`: it wasn't claimed yet.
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
    /// Sets the time from which an activity is open.
    static void UpdateActivityUnlock(const std::string& name, int time);
    /// Returns true once after an activity has opened for the first time: its panel then opens by itself.
    static bool CheckFirstUnlockActivity(const std::string& name);
    /// Opens the activities that have their entrance on this panel and whose condition has come true, if the game has their screens.
    /// Returns them.
    static std::vector<ExternalSystem> RefreshActivityUnlock(std::string_view panel);
    static int RookieTaskLastTime();  ///< seconds until the rookie tasks disappear
    static int RookieTaskUnlockDay();  ///< day of the rookie tasks, from 1
    /// Sets a flag of an activity. Flags named "Open..." are set by the game and not by the player, so they are no new progress for the
    /// server.
    static void SetBActivityData(const std::string& name, bool value);
    static bool HasBActivityData(const std::string& name);
    static bool MoneyBoxIsOpen();
    static void MoneyBoxAddDiamond(int count);
    struct MoneyBoxProgress {
        int min = 1, max = 1, current = 1;
        bool operator==(const MoneyBoxProgress&) const = default;
    };
    /// Returns the box's diamonds and their limits. An empty box first gets the diamonds that it begins with.
    static MoneyBoxProgress MoneyBoxGetProgress();
    static int MoneyBoxLastTime();  ///< seconds that a full box still stays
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
    /// Called after each save. `isNews`: it contains new progress, so it has to be uploaded.
    static void OnSaved(bool isNews);
    static void SetFlag(bool Vantorel::PlayerData::* flag, bool value);
};

}  // namespace Vantorel
