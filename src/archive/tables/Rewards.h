// Rewards outside of battles: offline gain by progress, sign-in calendars, boxes that open at a number of points, the money box.
#pragma once

#include "archive/tables/RandomGroups.h"

namespace Vantorel {
struct ItemGroup;
}

namespace cfg::Item {

/// What a stage of the player's progress is worth.
struct AfkGain {
    int Level = 0;  ///< position of the furthest main-line level in its list
    int CoinPerHour = 0;
    engine::OrderedMap<int, int> DropPerHour;  ///< hours away -> random group
    int CoinModeTotal = 0;                     ///< coins of a bonus level
    int EndlessCoin1 = 0, EndlessCoin2 = 0, EndlessCoin3 = 0, EndlessCoin4 = 0;  ///< by stage of an endless run

    /// The coins of so long a time away, without what was found in it.
    int CoinsFor(int total_seconds) const;
    ItemBuffGroup CurrentAward(int total_seconds, int seed) const;
    ItemBuffGroup QuickAward(int seed) const;

    void ListFields(engine::FieldList& list);
};

class AfkGainTb : public KeyedTable<AfkGain, &AfkGain::Level> {
public:
    /// The row of the player's progress; beyond the last row that one, before the first the first.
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
