// The rows of the shop: which row a slot shows, what it sells for which price, and how often.
#pragma once

#include <functional>
#include <string>

#include "archive/PlayerRecords.h"
#include "archive/tables/RandomGroups.h"

namespace cfg::Item {

struct ShopItem {
    enum class MainType : int32_t { None = 0, DailyShop = 1, Egg = 2, BuyCoin = 4, AdEgg = 9 };

    int Id = 0;
    float Priority = 0;     ///< of the items for the same slot of the shop, the one with the highest priority is shown
    ShopGroup Items;        ///< fixed goods and price
    int RandomItems = 0;    ///< id of the `RandomGroup` from which random goods are added; 0 for none
    std::string Condition;  ///< name of the condition under which the item is shown, see `ConditionTemp`; empty: always
    int Limit = 0;          ///< purchases until the next refresh
    DisplayAreaType DisplayArea = DisplayAreaType::None;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;

    /// Returns the item's state in the player record: the purchases left, and the seed of the random goods.
    Vantorel::ShopData::Data ArchiveData() const;
    static MainType GetMainType(DisplayAreaType area) { return static_cast<MainType>(static_cast<int>(area) / 100); }
    MainType MainDisplayType() const { return GetMainType(DisplayArea); }
    /// Returns the number of a shop slot among the slots of its main type.
    static int GetSlotNumber(DisplayAreaType area) { return static_cast<int>(area) % 100; }

    /// Whether a shop slot whose stock was filled at `oldTime` has to be filled again.
    static bool CheckRefresh(int oldTime, DisplayAreaType area);
    void CheckRefrshInArchive() const;  ///< fills the item's stock and draws a new seed for its random goods, if that is due
    /// Returns goods and price, including the random goods of the current seed.
    ShopGroup GetFinalGroup() const;
    bool IsFree() const;
    void UpdateArchiveAfterBuy() const;

    void Resolve(const Tables& tables) { Items.Resolve(tables); }

    FIELDS(Id, Priority, Items, RandomItems, Condition, Limit, DisplayArea, Rarity)

private:
    void RecordMetaDataAfterBuy() const;
};
ENUM_NAMES(ShopItem::MainType, None, DailyShop, Egg, BuyCoin, AdEgg)

class ShopItemTb : public KeyedTable<ShopItem, &ShopItem::Id> {
public:
    /// Returns the item that a slot of the shop shows, and refreshes the stock of all items for the slot. Null if the slot has nothing to show.
    const ShopItem* SelectFinalItem(DisplayAreaType area) const;
    /// Returns the conditions that `ShopItem::Condition` can name.
    static const std::map<std::string, std::function<bool()>>& ConditionTemp();
};

}  // namespace cfg::Item
