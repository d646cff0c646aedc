#include "archive/tables/Rewards.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/ItemGroup.h"
#include "archive/LevelCatalogue.h"
#include "archive/tables/Tables.h"

namespace cfg::Item {

void AfkGain::ListFields(engine::FieldList& list) {
    list.Add("Level, CoinPerHour, DropPerHour, CoinModeTotal, EndlessCoin1, EndlessCoin2, EndlessCoin3, EndlessCoin4", Level, CoinPerHour,
             DropPerHour, CoinModeTotal, EndlessCoin1, EndlessCoin2, EndlessCoin3, EndlessCoin4);
    for (const char* name : {"EndlessCoin1", "EndlessCoin2", "EndlessCoin3", "EndlessCoin4"}) list.Key(name, name);
}

ItemBuffGroup AfkGain::CurrentAward(int total_seconds, int seed) const {
    const Tables& tables = Vantorel::Tb::Inst();
    total_seconds = std::max(total_seconds, 0);  // the clock may have gone back
    double hours = std::min(total_seconds / 3600.0, static_cast<double>(tables.Global.AfkMaxTimeHour));

    int threshold = 0;
    for (const auto& [hour, group] : DropPerHour)
        if (hour > threshold && hour <= hours) threshold = hour;
    const int* group = DropPerHour.Find(threshold);
    const RandomGroup* drop = group ? tables.RandomGroupTb.GetById(*group) : nullptr;
    ItemBuffGroup award = drop ? drop->GetRandomResult(seed).Goods : ItemBuffGroup();

    int coins = engine::ToInt(hours * CoinPerHour);
    bool keepsDrop = total_seconds / 60.0 > tables.Global.AfkCdMinute;
    award.Items.Set(ItemType::Coin, keepsDrop ? engine::AddInt(award.Items.Get(ItemType::Coin), coins) : coins);
    return award;
}

ItemBuffGroup AfkGain::QuickAward(int seed) const { return CurrentAward(Vantorel::Tb::Inst().Global.AfkQuickHour * 3600, seed); }

const AfkGain& AfkGainTb::CurrentAfkGain() const {
    int position = Vantorel::ArchiveUtil::GetReachedMainlineIndex();
    const AfkGain* found = nullptr;
    const AfkGain* first = nullptr;
    for (const AfkGain& row : DataList()) {
        if (!first || row.Level < first->Level) first = &row;
        if (row.Level <= position && (!found || row.Level > found->Level)) found = &row;
    }
    if (!first) throw std::out_of_range("item_afkgaintb has no rows");
    return found ? *found : *first;
}

Vantorel::ItemGroup AfkGainTb::QuickAfkCost() {
    Vantorel::ItemGroup cost;
    cost.Add(ItemType::Vitality, Vantorel::Tb::Inst().Global.AfkQuickVitality);
    return cost;
}

}  // namespace cfg::Item
