// Tables of the rewards outside of battles: offline rewards, sign-in calendars, boxes that open at a number of points, the money box.
#pragma once

#include "archive/tables/RandomGroups.h"

namespace Vantorel {
struct ItemGroup;
}

namespace cfg::Item {

/// What offline rewards, bonus levels and endless runs pay at one stage of the player's progress.
struct AfkGain {
    int Level = 0;  ///< position of the furthest main-line level in its list
    int CoinPerHour = 0;
    engine::OrderedMap<int, int> DropPerHour;  ///< random group of the items found, by the hours away from which it applies
    int CoinModeTotal = 0;                     ///< coins of a bonus level
    int EndlessCoin1 = 0, EndlessCoin2 = 0, EndlessCoin3 = 0, EndlessCoin4 = 0;  ///< by stage of an endless run

    // Rewards for a time away from the game. `CoinsFor` leaves out the random items. `QuickAward` pays a fixed number of hours.
    int CoinsFor(int total_seconds) const;
    ItemBuffGroup CurrentAward(int total_seconds, int seed) const;
    ItemBuffGroup QuickAward(int seed) const;

    void ListFields(engine::FieldList& list);
};

class AfkGainTb : public KeyedTable<AfkGain, &AfkGain::Level> {
public:
    /// Returns the row for the player's progress: the last one that he has reached, at least the first.
    const AfkGain& CurrentAfkGain() const;
    /// The price of one quick offline reward.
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
    int LevelGet = 0;  ///< diamonds for each level won
    FIELDS(Level, MaxDiamond, MinDiamond, BaseDiamond, LevelGet)
};
using PiggyBankTb = KeyedTable<PiggyBank, &PiggyBank::Level>;

}  // namespace cfg::Item
