// Tables of the rewards outside of battles: offline rewards, sign-in calendars, boxes that open at a number of points, the money box.
#pragma once

#include "archive/tables/RandomGroups.h"

namespace Vantorel {
struct ItemGroup;
}

namespace cfg::Item {

/// What offline rewards, bonus levels and endless runs pay at one stage of the player's progress.
struct AfkGain {
    int Level = 0;  ///< the row applies once the player has reached the main-line level with this index
    int CoinPerHour = 0;
    /// Id of the `RandomGroup` that gives an offline reward's items, by the hours of absence from which it applies.
    engine::OrderedMap<int, int> DropPerHour;
    int CoinModeTotal = 0;  ///< coins that a bonus level pays in total
    int EndlessCoin1 = 0, EndlessCoin2 = 0, EndlessCoin3 = 0, EndlessCoin4 = 0;  ///< coins that each stage of an endless run pays

    // Return the reward for a time away from the game: `CoinsFor` only the coins, `CurrentAward` also random items, and `QuickAward` the reward for a
    // fixed number of hours.
    int CoinsFor(int total_seconds) const;
    ItemBuffGroup CurrentAward(int total_seconds, int seed) const;
    ItemBuffGroup QuickAward(int seed) const;

    void ListFields(engine::FieldList& list);
};

class AfkGainTb : public KeyedTable<AfkGain, &AfkGain::Level> {
public:
    /// Returns the row for the player's progress: the last one that he has reached, at least the first.
    const AfkGain& CurrentAfkGain() const;
    /// Returns the price of one quick offline reward, which the player gets without having been away.
    static Vantorel::ItemGroup QuickAfkCost();
};

struct DaliyRewards {
    int Day = 0;
    ItemBuffGroup Rewards;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    void Resolve(const Tables& tables) { Rewards.Resolve(tables); }
    FIELDS(Day, Rewards, Rarity)
};
using DaliyRewardsTb = KeyedTable<DaliyRewards, &DaliyRewards::Day>;

struct BoxRewards {
    int Cost = 0;  ///< points at which the box opens
    ItemBuffGroup Rewards;
    bool Display = false;
    void Resolve(const Tables& tables) { Rewards.Resolve(tables); }
    FIELDS(Cost, Rewards, Display)
};
using BoxRewardsTb = KeyedTable<BoxRewards, &BoxRewards::Cost>;

struct PiggyBank {
    int Level = 0;
    int MaxDiamond = 0, MinDiamond = 0, BaseDiamond = 0;
    int LevelGet = 0;  ///< diamonds that the money box gets for each level that the player wins
    FIELDS(Level, MaxDiamond, MinDiamond, BaseDiamond, LevelGet)
};
using PiggyBankTb = KeyedTable<PiggyBank, &PiggyBank::Level>;

}  // namespace cfg::Item
