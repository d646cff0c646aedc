// Random goods of the shop and of offline rewards. A draw has two stages: from a `RandomGroup` it selects a `SubRandomGroup`, and from that a
// `ShopGroup`: goods with their price.
//
// The caller passes a seed and keeps it: a later draw with the same seed gives the goods that the player was shown. Draws do not affect the game's
// other random numbers.
#pragma once

#include <string>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Item {

struct ShopGroup {
    ItemBuffGroup Goods;
    float PriceOff = 0;  ///< discount that the screen shows, 0 to 1; `NewPrice` already includes it
    engine::OrderedMap<ItemType, int> NewPrice;

    ShopGroup& Merge(const ShopGroup& other);
    void Resolve(const Tables& tables) { Goods.Resolve(tables); }

    FIELDS(Goods, PriceOff, NewPrice)
};

/// A list of goods with prices, from which one entry is drawn by weight. If an entry is of no use to the player, its weight is set to 0 until the
/// game is restarted.
struct SubRandomGroup {
    int Id = 0;
    std::vector<ShopGroup> Groups;
    mutable std::vector<float> Weight;

    /// Whether any entry of the list is of use to the player. Sets the weights of the other entries to 0.
    bool CheckSelfBuffAvaliable() const;
    void Resolve(const Tables& tables);

    FIELDS(Id, Groups, Weight)
};

struct RandomGroup {
    int Id = 0;
    std::string Type;  ///< unique name of the group
    std::vector<int> SubId;
    std::vector<const SubRandomGroup*> SubId_Ref;
    /// The group "<Type>_full". It replaces this group when the player needs neither its goods nor upgrade parts. Null if there is none.
    const RandomGroup* Full_Ref = nullptr;
    mutable std::vector<float> Weight;

    bool CheckSelfBuffAvaliable() const;
    /// Draws goods. If no entry is of use to the player, the goods are one upgrade part for the circuit board, at the price of a drawn entry. If the
    /// board needs no more parts either, draws from `Full_Ref` if there is one.
    ShopGroup GetRandomResult(int seed) const;
    void Resolve(const Tables& tables);

    FIELDS(Id, Type, SubId, Weight)
};

class SubRandomGroupTb : public KeyedTable<SubRandomGroup, &SubRandomGroup::Id> {};

class RandomGroupTb : public KeyedTable<RandomGroup, &RandomGroup::Id> {
public:
    /// Reads the table. Throws if two rows have the same id or the same `Type`.
    void Load(const engine::Json& json, std::string_view source);
    const RandomGroup* GetById(int id) const { return GetOrDefault(id); }
    const RandomGroup* GetByType(const std::string& type) const;

private:
    std::map<std::string, size_t> types_;
};

}  // namespace cfg::Item
