// Parts of the player record: stamina, sign-in calendars, money box, offline rewards, shop, upgrades, and `MetaData`, which holds the results of
// levels, activities, guides, event counters and more.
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

struct MoneyBoxData {
    int level = 0, diamondCnt = 0;
    int successTimestamp = 0;  ///< when the money box became full, in UTC seconds; 0 while it fills
    FIELDS(level, diamondCnt, successTimestamp)
};

/// Offline rewards: what the player gets for the time since he last claimed them.
struct AfkData {
    // `timestamp`: start of the time that the next reward pays for; 0 if offline rewards have not begun. `last_award_time`: when the last reward was
    // claimed. `limit`: how many quick rewards (for which the player does not have to wait) he has had. `seed`, `quick_seed`: for the random items
    // in a reward and in a quick reward.
    int timestamp = 0, last_award_time = 0, limit = 0, seed = 0, quick_seed = 0;
    /// Begins the offline rewards as if the player had been away for five hours.
    void Init();
    FIELDS(timestamp, last_award_time, limit, seed, quick_seed)
};

struct ShopData {
    struct Data {
        int timestamp = 0;  ///< when the stock was last refreshed or the item last bought, in UTC seconds
        int limit = 0;  ///< how often the player can still buy the shop item until the next refresh
        int id = 0;  ///< id of the shop item; 0 if its stock was never filled
        int seed = 0;  ///< seed for the shop item's random goods
        LIST_FIELDS(timestamp, limit, id, seed)
    };
    engine::OrderedMap<int, Data> ItemInfo;  ///< state of each shop item (purchases left, seed), by its id

    std::string ToString() const;
    static ShopData LoadFromString(std::string_view content);
    FIELDS(ItemInfo)
};

struct AbilityData {
    engine::OrderedMap<UpgrageType, int> Dict;  ///< number of upgrades that the player has bought, by their type

    std::string ToString() const;
    static AbilityData LoadFromString(std::string_view content);
    FIELDS(Dict)
};

struct MetaData {
    int normalEggCnt = 0, rareEggCnt = 0;  ///< number of normal and rare chests that the player has opened in the shop
    /// Number of victories and greatest number of stars in each level, by `LevelNumber::name`. `levelEnter` is not used.
    engine::OrderedMap<std::string, int> levelEnter, levelVictory, levelStars;
    engine::OrderedMap<std::string, bool> bActivityData;  ///< flags of activities, for example that the player has opened a box of rewards
    engine::OrderedMap<std::string, int> ActivityUnlockTime;  ///< when each activity opened, in UTC seconds, by its name
    engine::OrderedSet<std::string> finishedGuide;  ///< keys of the guides that the player has finished
    RecordData record;
    MoneyBoxData moneyBox;
    AfkData afkData;
    UnlockArchive unlockArchive;
    SaveHistory history;
    /// Numbers of the orders (rewards of watched adverts) that were delivered to the player. An order's number is removed when the server no longer
    /// lists the order.
    engine::OrderedSet<std::string> deliveredOrders;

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
