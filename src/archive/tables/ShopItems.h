// The table of shop items: in which slot of the shop each item is shown, what it contains, what it costs, and how often it can be bought.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "archive/PlayerRecords.h"
#include "archive/tables/RandomGroups.h"

namespace cfg::Item {

struct ShopItem {
    enum class MainType : int32_t { None = 0, DailyShop = 1, Egg = 2, BuyCoin = 4, AdEgg = 9 };

    int Id = 0;
    float Priority = 0;     ///< if several items are available for a slot of the shop, the one with the highest priority is shown
    ShopGroup Items;        ///< the fixed goods with their price; `RandomItems` can add random goods
    int RandomItems = 0;    ///< id of the `RandomGroup` from which random goods are added, with their price; 0 for none
    std::string Condition;  ///< name of the condition under which the item is shown, see `ConditionTemp`; empty for no condition
    int Limit = 0;          ///< how often the player can buy the item until the next refresh
    DisplayAreaType DisplayArea = DisplayAreaType::None;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;

    /// Returns the shop item's state in the player record: how often the player can still buy it, and the seed of its random goods. Call
    /// `CheckRefrshInArchive` before, which refreshes both if that is due.
    Vantorel::ShopData::Data ArchiveData() const;
    static MainType GetMainType(DisplayAreaType area) { return static_cast<MainType>(static_cast<int>(area) / 100); }
    MainType MainDisplayType() const { return GetMainType(DisplayArea); }
    /// Returns the number of the shop slot `area` among the slots of the same main type, such as 3 for `DaliyShop3`.
    static int GetSlotNumber(DisplayAreaType area) { return static_cast<int>(area) % 100; }
    /// Returns the kind of chest that the shop slot `area` sells, `Normal` or `Rare`; nothing if it sells something else.
    static std::optional<Vantorel::Rarity> ChestIn(DisplayAreaType area);

    /// Whether the stock of the shop slot `area` has to be refreshed now. `oldTime`: when it was last refreshed or something was bought, in UTC
    /// seconds.
    static bool CheckRefresh(int oldTime, DisplayAreaType area);
    void CheckRefrshInArchive() const;  ///< if a refresh is due: fills the item's stock, and makes a new seed for the random goods
    /// Returns the goods and the price of the shop item, including the random goods that its current seed gives.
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
    /// Returns the item that the slot `area` of the shop shows; null if there is none. Also refreshes the stock of all items for this slot, if that
    /// is due.
    const ShopItem* SelectFinalItem(DisplayAreaType area) const;
    /// Returns the conditions that `ShopItem::Condition` can name, by their names.
    static const std::map<std::string, std::function<bool()>>& ConditionTemp();
};

}  // namespace cfg::Item
