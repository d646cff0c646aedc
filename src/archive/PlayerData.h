// Everything that is saved of a player. `ArchiveUtil` owns the one record.
#pragma once

#include <string>

#include "archive/CharacterArchive.h"
#include "archive/ItemGroup.h"
#include "archive/PlayerRecords.h"
#include "archive/TaskArchive.h"
#include "core/data/BuffData.h"

namespace Vantorel {

struct PlayerData {
    int sync_timestamp = 0;  ///< of the last save that counts as news; 0: never saved
    int MaxMajorLevel = 1, MaxSubLevel = 1;  ///< furthest main-line level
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
    /// A new player, but still the record of the same saves.
    void Reset();
    /// Repairs a loaded record, and moments that cannot be: later than now, or from before the game. They become now, once the time is known.
    void Complemented();
    /// Nothing has been won yet that anybody could miss.
    bool IsNewPlayer() const;
    /// For developers.
    void UnlockAll();

    /// The form that travels to the server: always the same keys in the same order.
    engine::Json ToJson() const;
    /// Throws when a text in it is missing or broken.
    void LoadFromJson(const engine::Json& json);

    /// Over everything that the server form holds.
    int64_t GetHash() const;
    void RefreshHash() { hash = GetHash(); }

    FIELDS(sync_timestamp, MaxMajorLevel, MaxSubLevel, CoinNumber, HasUsePipe, HasUseStar, HasUseSkill, PortalGuide, FingerGuide, TalentGuide,
           ChestGuide, CharacterBuffs, UnlockSkills, UnlockBuffs, ViewedBuffs, vitality, signin, items, shop, abilities, metaData, character, task,
           firstLoginTimestamp, lastLoginTimestamp, totalLoginDays, continuousLoginDays, hash)

private:
    void HealMoments(int now);
};

/// The hash of saves and of uploads to the ranking. Fixed for ever: every stored record depends on it.
int64_t HashText(std::string_view text);

}  // namespace Vantorel
