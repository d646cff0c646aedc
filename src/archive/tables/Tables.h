// All configuration tables. They are loaded together at the start of the game, and `Tb::Inst()` returns them.
//
// The buff table and the texts of the chips are large. Worker threads decode them while the game starts; the first code that reads them waits until
// they are ready.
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
    /// A function that returns the JSON of a table's file. `file`: its name without folder and extension.
    using Loader = std::function<engine::Json(const std::string& file)>;
    /// Loads all tables with `loader`. Throws `DataError` if a file is malformed.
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
    /// Calls `visit` for each table with the name of its file, in the order of loading.
    template <class F>
    void ForEach(F&& visit);
};

}  // namespace cfg

namespace Vantorel {

struct BuffTb;
struct ChipTb;

class Tb {
public:
    /// Loads all configuration tables. Called once, at the start of the game. Throws if a table is malformed: the game cannot run without them.
    static void LoadAll();
    static bool IsLoaded();

    static const cfg::Tables& Inst();
    static const BuffTb& buffTb();
    static const ChipTb& chipTb();
};

}  // namespace Vantorel
