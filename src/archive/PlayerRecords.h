// The small records of a player: stamina, sign-in, money box, shop, offline gains, upgrade levels, and the meta record that gathers
// what happens outside of battles.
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

// All times are UTC seconds.

struct VitalityData {
    int vit = 0;
    int timestamp = 0;  ///< from which the next point counts
    FIELDS(vit, timestamp)
};

struct SigninData {
    int days = 0;  ///< claims of the seven-day calendar, 0 to 7
    bool isDouble = false;
    int timestamp = 0;
    int activitySigninDays = 0, activitySigninTimestamp = 0;
    FIELDS(days, isDouble, timestamp, activitySigninDays, activitySigninTimestamp)
};

struct MoneyBoxData {
    int level = 0, diamondCnt = 0;
    int successTimestamp = 0;  ///< when it became full; 0 while it fills
    FIELDS(level, diamondCnt, successTimestamp)
};

struct AfkData {
    int timestamp = 0, last_award_time = 0, limit = 0, seed = 0, quick_seed = 0;
    void Init();
    FIELDS(timestamp, last_award_time, limit, seed, quick_seed)
};

struct ShopData {
    struct Data {
        int timestamp = 0;  ///< last refresh or purchase
        int limit = 0;      ///< purchases left
        int id = 0;         ///< 0 in a record never refreshed
        int seed = 0;       ///< of the random goods
        LIST_FIELDS(timestamp, limit, id, seed)
    };
    engine::OrderedMap<int, Data> ItemInfo;

    std::string ToString() const;
    static ShopData LoadFromString(std::string_view content);
    FIELDS(ItemInfo)
};

struct AbilityData {
    engine::OrderedMap<UpgrageType, int> Dict;

    std::string ToString() const;
    static AbilityData LoadFromString(std::string_view content);
    FIELDS(Dict)
};

struct MetaData {
    int normalEggCnt = 0, rareEggCnt = 0;
    engine::OrderedMap<std::string, int> levelEnter, levelVictory, levelStars;
    engine::OrderedMap<std::string, bool> bActivityData;
    engine::OrderedMap<std::string, int> ActivityUnlockTime;
    engine::OrderedSet<std::string> finishedGuide;  ///< by their keys
    RecordData record;
    MoneyBoxData moneyBox;
    AfkData afkData;
    UnlockArchive unlockArchive;
    SaveHistory history;
    engine::OrderedSet<std::string> deliveredOrders;  ///< numbers of adverts' orders that were paid, as long as the server lists them

    /// What the record's hash covers: everything but `record` and `unlockArchive`, which appear as empty objects.
    std::string PlainText() const;
    std::string PlainText(const engine::FieldTable& fields) const;
    std::string ToString() const;  ///< all of it, packed
    /// Copies of older games lack both.
    static MetaData LoadFromString(std::string_view content);

    void ListFields(engine::FieldList& list);
};

}  // namespace Vantorel
