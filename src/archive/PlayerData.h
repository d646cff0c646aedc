// The player record: the player's saved progress and possessions. An unfinished battle is saved apart from it. `ArchiveUtil` owns the record of the
// current player and has the functions that change it.
#pragma once

#include <string>

#include "archive/CharacterArchive.h"
#include "archive/ItemGroup.h"
#include "archive/PlayerRecords.h"
#include "archive/TaskArchive.h"
#include "core/data/BuffData.h"

namespace Vantorel {

struct PlayerData {
    int sync_timestamp = 0;  ///< UTC seconds of the last save with new progress, see `ArchiveUtil::SaveLocally`; 0: never saved
    /// Chapter and number of the furthest main-line level that the player has reached. After a victory in the last level, the number rises once more,
    /// although there is no further level.
    int MaxMajorLevel = 1, MaxSubLevel = 1;
    int CoinNumber = 1000;
    bool HasUsePipe = false, HasUseStar = false, HasUseSkill = false, PortalGuide = false, FingerGuide = false, TalentGuide = false,
         ChestGuide = false;
    BuffDict CharacterBuffs;
    engine::OrderedSet<PropsType> UnlockSkills;
    engine::OrderedSet<int> UnlockBuffs, ViewedBuffs;
    VitalityData vitality;
    SigninData signin;
    ItemGroup items;
    ShopData shop;
    AbilityData abilities;
    MetaData metaData;
    CharacterArchive character;
    TaskArchive task;
    int firstLoginTimestamp = 0, lastLoginTimestamp = 0;
    int totalLoginDays = 1, continuousLoginDays = 1;
    int64_t hash = 0;

    PlayerData();
    /// Turns this into the record of a new player. Only the history of saves and the time of the last save stay, so that the copy on the server does
    /// not replace the new record.
    void Reset();
    /// Adds what a loaded player record of an older version lacks. Also replaces times in the future or before the game's release by the current
    /// time, if that is known (`GameUtil::IsTold`).
    void Complemented();
    /// Whether the player has never won a level. Then another player record may replace this one without asking him.
    bool IsNewPlayer() const;
    /// Unlocks all main-line levels, all skins and the power-ups of `PropsType`, and gives the player many items. For developers.
    void UnlockAll();

    /// Returns the player record as the JSON that the server stores: always the same keys in the same order.
    engine::Json ToJson() const;
    /// Reads the player record from the server's JSON. A missing number reads as 0; throws if a list or a text is missing or malformed.
    void LoadFromJson(const engine::Json& json);

    /// Returns the hash that shows whether somebody has changed a save. It does not cover the event counters and the unlocked features.
    int64_t GetHash() const;
    void RefreshHash() { hash = GetHash(); }

    FIELDS(sync_timestamp, MaxMajorLevel, MaxSubLevel, CoinNumber, HasUsePipe, HasUseStar, HasUseSkill, PortalGuide, FingerGuide, TalentGuide,
           ChestGuide, CharacterBuffs, UnlockSkills, UnlockBuffs, ViewedBuffs, vitality, signin, items, shop, abilities, metaData, character, task,
           firstLoginTimestamp, lastLoginTimestamp, totalLoginDays, continuousLoginDays, hash)

private:
    void HealMoments(int now);
};

/// Returns the hash of a text, by which changed saves, downloads and uploaded scores are detected. Never change the algorithm: saves that exist
/// would fail their check.
int64_t HashText(std::string_view text);

}  // namespace Vantorel
