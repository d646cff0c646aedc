#include "archive/tables/ShopItems.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/tables/Tables.h"

namespace cfg::Item {

using Vantorel::ArchiveUtil;

Vantorel::ShopData::Data ShopItem::ArchiveData() const { return ArchiveUtil::TryGetShopItem(Id); }

std::optional<Vantorel::Rarity> ShopItem::ChestIn(DisplayAreaType area) {
    switch (area) {
        case DisplayAreaType::NormalEgg:
        case DisplayAreaType::NormalEggByAd: return Vantorel::Rarity::Normal;
        case DisplayAreaType::RareEgg:
        case DisplayAreaType::RareEggByAd: return Vantorel::Rarity::Rare;
        default: return std::nullopt;
    }
}

bool ShopItem::CheckRefresh(int oldTime, DisplayAreaType area) {
    switch (GetMainType(area)) {
        case MainType::DailyShop:
        case MainType::AdEgg: return Vantorel::GameUtil::CheckNewDay(oldTime);
        case MainType::Egg: return true;
        default: return false;
    }
}

void ShopItem::CheckRefrshInArchive() const {
    Vantorel::ShopData::Data data = ArchiveData();
    if (data.id != 0 && !CheckRefresh(data.timestamp, DisplayArea)) return;
    ArchiveUtil::UpdateShopItem(Id, {Vantorel::GameUtil::GetUtcSecondTimestamp(), Limit, Id, Vantorel::GameUtil::LocalMillisecond()}, false);
}

ShopGroup ShopItem::GetFinalGroup() const {
    // The daily items are refreshed together and get the same seed. Their ids are added, so that their random goods differ.
    constexpr int SEEDS = 1000;
    ShopGroup final;
    final.Merge(Items);
    if (const RandomGroup* random = Vantorel::Tb::Inst().RandomGroupTb.GetById(RandomItems))
        final.Merge(random->GetRandomResult(Id * SEEDS + ArchiveData().seed));
    return final;
}

void ShopItem::UpdateArchiveAfterBuy() const {
    Vantorel::ShopData::Data data = ArchiveData();
    // The last purchase keeps the seed, so that the sold-out slot still shows what was bought.
    if (data.limit != 1) data.seed = Vantorel::GameUtil::LocalMillisecond();
    --data.limit;
    data.timestamp = Vantorel::GameUtil::GetUtcSecondTimestamp();
    ArchiveUtil::UpdateShopItem(Id, data, true);
    RecordMetaDataAfterBuy();
}

void ShopItem::RecordMetaDataAfterBuy() const {
    auto chest = ChestIn(DisplayArea);
    if (!chest) return;
    Vantorel::MetaData& meta = ArchiveUtil::PlayerData().metaData;
    ++(chest == Vantorel::Rarity::Normal ? meta.normalEggCnt : meta.rareEggCnt);
    ArchiveUtil::MakeModify();
}

bool ShopItem::IsFree() const {
    ShopGroup final = GetFinalGroup();
    return std::ranges::all_of(final.NewPrice, [](const auto& part) { return part.second == 0; });
}

const std::map<std::string, std::function<bool()>>& ShopItemTb::ConditionTemp() {
    static const std::map<std::string, std::function<bool()>> conditions{
        {"FirstNormalEgg", [] { return ArchiveUtil::PlayerData().metaData.normalEggCnt == 0; }},
        {"FirstRareEgg", [] { return ArchiveUtil::PlayerData().metaData.rareEggCnt == 0; }},
        {"SecondRareEgg", [] { return ArchiveUtil::PlayerData().metaData.rareEggCnt == 1; }},
        {"AfterFirstRareEgg", [] { return ArchiveUtil::PlayerData().metaData.rareEggCnt > 0; }},
        {"OwnsNormalEgg", [] { return Vantorel::ItemUtil::Count(ItemType::NormalEgg) > 0; }},
        {"OwnsRareEgg", [] { return Vantorel::ItemUtil::Count(ItemType::RareEgg) > 0; }},
    };
    return conditions;
}

const ShopItem* ShopItemTb::SelectFinalItem(DisplayAreaType area) const {
    const ShopItem* pick = nullptr;
    float best = -999999;
    for (const ShopItem& row : DataList()) {
        if (row.DisplayArea != area) continue;
        row.CheckRefrshInArchive();
        auto condition = ConditionTemp().find(row.Condition);
        if (condition != ConditionTemp().end() && !condition->second()) continue;
        if (pick && row.ArchiveData().limit <= 0) continue;
        if (row.Priority < best) continue;
        pick = &row;
        best = row.Priority;
    }
    return pick;
}

}  // namespace cfg::Item
