// Parts of the player record: stamina, sign-in calendars, money box, offline rewards, shop, upgrades, and `MetaData` with the results of levels,
// activities, tutorials, event counters and more.
#pragma once

#include <string>
#include <string_view>

#include "archive/RecordData.h"
#include "archive/SaveHistory.h"
#include "archive/UnlockArchive.h"
#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Json.h"

namespace Vantorel {

// All times in this file are UTC seconds.

struct VitalityData {
    int vit = 0;
    int timestamp = 0;  ///< when the regeneration of the next point of stamina began, in UTC seconds
    FIELDS(vit, timestamp)
};

struct SigninData {
    int days = 0;  ///< claimed days of the seven-day calendar, 0 to 7
    bool isDouble = false;  ///< whether the last claim was doubled by an advert
    int timestamp = 0;  ///< when a reward was last claimed, in UTC seconds
    int activitySigninDays = 0, activitySigninTimestamp = 0;
    FIELDS(days, isDouble, timestamp, activitySigninDays, activitySigninTimestamp)
};

/// The money box, which collects diamonds for the player. Not used: no player can unlock it.
struct MoneyBoxData {
    int level = 0, diamondCnt = 0;
    int successTimestamp = 0;  ///< when the money box became full, in UTC seconds; 0 while it fills
    FIELDS(level, diamondCnt, successTimestamp)
};

/// Offline rewards: what the player gets for the time since he last claimed them.
struct AfkData {
    int timestamp = 0,        ///< start of the time that the next offline reward covers, in UTC seconds; 0 until the player first opens the panel
        last_award_time = 0,  ///< when the player last claimed an offline reward, in UTC seconds
        limit = 0,            ///< number of quick offline rewards (without waiting) that the player has ever got
        seed = 0,             ///< seed for the random items of offline rewards
        quick_seed = 0;       ///< seed for the random items of quick offline rewards
    /// Starts the first offline reward, as if the player had already been away for five hours.
    void Init();
    FIELDS(timestamp, last_award_time, limit, seed, quick_seed)
};

struct ShopData {
    struct Data {
        int timestamp = 0;  ///< UTC seconds of the last purchase or of the last refresh of the stock, whichever was later
        int limit = 0;  ///< how often the player can still buy the shop item until the next refresh
        int id = 0;  ///< id of the shop item; 0 as long as the other fields are not set
        int seed = 0;  ///< seed for the shop item's random goods
        LIST_FIELDS(timestamp, limit, id, seed)
    };
    engine::OrderedMap<int, Data> ItemInfo;  ///< state of each shop item (purchases left, seed), by the item's id

    std::string ToString() const;
    static ShopData LoadFromString(std::string_view content);
    FIELDS(ItemInfo)
};

struct AbilityData {
    engine::OrderedMap<UpgrageType, int> Dict;  ///< how often the player has raised each of the character's abilities

    std::string ToString() const;
    static AbilityData LoadFromString(std::string_view content);
    FIELDS(Dict)
};

/// How many coins the running battle has paid. If a battle is closed after a shot, it repeats the shot later, and must not pay the same coins again.
struct PaidBattle {
    int seed = 0;  ///< `SubLevelRun::buffSeedRT` of the battle, which tells it from others; 0: no battle has paid coins yet
    int coins = 0;
    FIELDS(seed, coins)
};

struct MetaData {
    int normalEggCnt = 0, rareEggCnt = 0;  ///< number of normal and rare chests that the player has opened in the shop
    /// Results of each level, by `LevelNumber::name`. `levelVictory`: number of victories. `levelStars`: most stars in one battle. `levelEnter`: not
    /// used.
    engine::OrderedMap<std::string, int> levelEnter, levelVictory, levelStars;
    engine::OrderedMap<std::string, bool> bActivityData;  ///< flags of activities, for example that the player has claimed a box of rewards
    /// When each activity opened, in UTC seconds, by its name. Keys that begin with "_FirstUnlock_" only mark new activities.
    engine::OrderedMap<std::string, int> ActivityUnlockTime;
    engine::OrderedSet<std::string> finishedGuide;  ///< keys of the tutorials that the player has finished
    RecordData record;
    MoneyBoxData moneyBox;
    AfkData afkData;
    UnlockArchive unlockArchive;
    SaveHistory history;
    /// Order numbers of the rewards for watched adverts that the player has already got, so that he gets none twice. A number is removed when the
    /// server no longer lists the order.
    engine::OrderedSet<std::string> deliveredOrders;
    PaidBattle paidBattle;

    /// Returns all fields as text, for the hash of the player record. `record` and `unlockArchive` appear as empty objects, because the hash does
    /// not cover them.
    std::string PlainText() const;
    std::string PlainText(const engine::FieldTable& fields) const;
    std::string ToString() const;  ///< returns all fields as one compressed text
    /// Reads what `ToString` wrote. `record` and `unlockArchive` may be missing: older versions did not upload them.
    static MetaData LoadFromString(std::string_view content);

    void ListFields(engine::FieldList& list);
};

}  // namespace Vantorel
