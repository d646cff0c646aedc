// Every configuration table, loaded as one set at the start and constant from then on.
//
// `Tb::Inst()` is there once `Tb::LoadAll` has returned. The buff table and the texts of the chips are decoded on workers
// meanwhile; their first reader waits for them.
#pragma once

#include <functional>

#include "archive/tables/Chips.h"
#include "archive/tables/Global.h"
#include "archive/tables/MainLine.h"
#include "archive/tables/RandomGroups.h"
#include "archive/tables/Rewards.h"
#include "archive/tables/ShopItems.h"
#include "archive/tables/SystemUnlock.h"
#include "archive/tables/Tasks.h"

namespace cfg {

class Tables {
public:
    /// The JSON of a table's file, by the file's name.
    using Loader = std::function<engine::Json(const std::string& file)>;
    /// Throws `DataError` when any file is wrong.
    explicit Tables(const Loader& loader);

    Buff::CircuitBoardTb CircuitBoardTb;
    Buff::ChipTb ChipTb;
    Buff::BuffGrowthTb BuffGrowthTb;
    Buff::UpgradeTb UpgradeTb;
    Item::ShopItemTb ShopItemTb;
    Item::RandomGroupTb RandomGroupTb;
    Item::SubRandomGroupTb SubRandomGroupTb;
    Item::DaliyRewardsTb DaliyRewardsTb, CumulativeRewardsTb;
    Item::BoxRewardsTb BoxRewardsTb, SevenDayBoxTb;
    Item::PiggyBankTb PiggyBankTb;
    Item::AfkGainTb AfkGainTb;
    Level::MainLineTb MainLineTb;
    External::SystemUnlockEntryTb SystemUnlockEntryTb;
    Task::TaskTb TaskTb;
    Task::DynamicConditionTb DynamicConditionTb;
    One::Global Global;

private:
    /// Every table with its file, in order of loading.
    template <class F>
    void ForEach(F&& visit);
};

}  // namespace cfg

namespace Vantorel {

struct BuffTb;
struct ChipTb;

class Tb {
public:
    /// Once in a process. Throws when a table is broken: the game cannot run without them.
    static void LoadAll();
    static bool IsLoaded();

    static const cfg::Tables& Inst();
    static const BuffTb& buffTb();
    static const ChipTb& chipTb();
};

}  // namespace Vantorel
