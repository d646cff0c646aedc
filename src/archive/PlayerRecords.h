// The smaller parts of the player record: stamina, sign-in calendars, money box, offline rewards, shop, upgrade levels, and `MetaData`,
// which holds everything else that happens outside of battles.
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
    int timestamp = 0;  ///< when the wait for the next point of stamina began
    FIELDS(vit, timestamp)
};

struct SigninData {
    int days = 0;  ///< claimed days of the seven-day calendar, 0 to 7
    bool isDouble = false;  ///< the last claim was doubled by an advert
    int timestamp = 0;  ///< time of the last claim
    int activitySigninDays = 0, activitySigninTimestamp = 0;
    FIELDS(days, isDouble, timestamp, activitySigninDays, activitySigninTimestamp)
};

struct MoneyBoxData {
    int level = 0, diamondCnt = 0;
    int successTimestamp = 0;  ///< time when the box became full; 0 while it fills
    FIELDS(level, diamondCnt, successTimestamp)
};

/// Offline rewards: what the player gets for the time since he last claimed them.
struct AfkData {
    // `timestamp`: start of the time that the next reward pays for; 0 if offline rewards have not begun. `limit`: number of quick rewards (paid at
    // once, without a wait) that the player has had. `seed`, `quick_seed`: for the random items in a reward and in a quick reward.
    int timestamp = 0, last_award_time = 0, limit = 0, seed = 0, quick_seed = 0;
    /// Begins the offline rewards as if the player had been away for five hours.
    void Init();
    FIELDS(timestamp, last_award_time, limit, seed, quick_seed)
};

struct ShopData {
    struct Data {
        int timestamp = 0;  ///< time of the last refresh or purchase
        int limit = 0;  ///< number of purchases that are left until the next refresh
        int id = 0;  ///< id of the shop item; 0 until its stock was filled for the first time
        int seed = 0;  ///< seed by which the item's random goods are drawn
        LIST_FIELDS(timestamp, limit, id, seed)
    };
    engine::OrderedMap<int, Data> ItemInfo;  ///< state of each shop item, by the item's id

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
    int normalEggCnt = 0, rareEggCnt = 0;  ///< chests opened in the shop
    /// Entries, victories and stars of each level, by `LevelNumber::name`.
    engine::OrderedMap<std::string, int> levelEnter, levelVictory, levelStars;
    engine::OrderedMap<std::string, bool> bActivityData;  ///< flags of activities, such as opened boxes
    engine::OrderedMap<std::string, int> ActivityUnlockTime;  ///< time when each activity opened
    engine::OrderedSet<std::string> finishedGuide;  ///< keys of the guides that the player has finished
    RecordData record;
    MoneyBoxData moneyBox;
    AfkData afkData;
    UnlockArchive unlockArchive;
    SaveHistory history;
    /// Numbers of the orders whose rewards the player has got (`PaymentUtil`), as long as the server lists them.
    engine::OrderedSet<std::string> deliveredOrders;

    /// Returns the text that the hash of the player record covers: everything but `record` and `unlockArchive`, which appear as empty
    /// objects.
    std::string PlainText() const;
    std::string PlainText(const engine::FieldTable& fields) const;
    std::string ToString() const;  ///< all fields as one compressed text
    /// Reads what `ToString` wrote. `record` and `unlockArchive` may be missing: older versions did not upload them.
    static MetaData LoadFromString(std::string_view content);

    void ListFields(engine::FieldList& list);
};

}  // namespace Vantorel
