// Tables of rewards: for offline time, the sign-in calendars, boxes that open at a number of points, and the money box. `AfkGain` also has the coins
// of bonus levels and endless runs.
#pragma once

#include "archive/tables/RandomGroups.h"

namespace Vantorel {
struct ItemGroup;
}

namespace cfg::Item {

/// The offline rewards, and the coins of bonus levels and endless runs, for a player who has reached a certain main-line level.
struct AfkGain {
    int Level = 0;  ///< the row applies from the main-line level with this index on, until the next row does
    int CoinPerHour = 0;
    /// Random items of offline rewards. Key: hours offline that the player needs; only the highest entry that he has reached counts. Value: id of the
    /// `RandomGroup` from which the items are picked.
    engine::OrderedMap<int, int> DropPerHour;
    int CoinModeTotal = 0;  ///< coins for a bonus level: bricks that appear together contain a third of them
    /// Coins for the four stages of an endless run. Each of a stage's five groups of bricks pays a fifth.
    int EndlessCoin1 = 0, EndlessCoin2 = 0, EndlessCoin3 = 0, EndlessCoin4 = 0;

    /// Returns the whole offline reward for an absence of `total_seconds`: coins, and random items that depend on `seed`. Counts at most
    /// `Global::AfkMaxTimeHour` hours.
    ItemBuffGroup CurrentAward(int total_seconds, int seed) const;
    /// Returns the quick offline reward: what the player would get for `Global::AfkQuickHour` hours of absence. Its random items depend on `seed`.
    ItemBuffGroup QuickAward(int seed) const;

    void ListFields(engine::FieldList& list);
};

class AfkGainTb : public KeyedTable<AfkGain, &AfkGain::Level> {
public:
    /// Returns the row that applies to the player's progress in the main-line levels.
    const AfkGain& CurrentAfkGain() const;
    /// Returns the price of a quick offline reward. The player gets this reward immediately, without having been offline.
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
    int Cost = 0;  ///< number of points that the player needs to open the box
    ItemBuffGroup Rewards;
    bool Display = false;
    void Resolve(const Tables& tables) { Rewards.Resolve(tables); }
    FIELDS(Cost, Rewards, Display)
};
using BoxRewardsTb = KeyedTable<BoxRewards, &BoxRewards::Cost>;

struct PiggyBank {
    int Level = 0;
    int MaxDiamond = 0, MinDiamond = 0, BaseDiamond = 0;
    int LevelGet = 0;  ///< diamonds that each won level adds to the money box; not used
    FIELDS(Level, MaxDiamond, MinDiamond, BaseDiamond, LevelGet)
};
using PiggyBankTb = KeyedTable<PiggyBank, &PiggyBank::Level>;

}  // namespace cfg::Item
