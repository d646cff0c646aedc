// Random goods of the shop and of offline rewards. They are picked in two steps: first a `SubRandomGroup` from a `RandomGroup`, then from that a
// `ShopGroup`, which is goods with their price.
//
// The caller passes a seed and keeps it: later the same seed gives the goods that the player was shown.
#pragma once

#include <string>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Item {

struct ShopGroup {
    ItemBuffGroup Goods;
    float PriceOff = 0;  ///< discount that the shop shows, such as 0.2 for 20% off; `NewPrice` is the price after it
    engine::OrderedMap<ItemType, int> NewPrice;

    ShopGroup& Merge(const ShopGroup& other);
    void Resolve(const Tables& tables) { Goods.Resolve(tables); }

    FIELDS(Goods, PriceOff, NewPrice)
};

/// A list of goods with prices, from which one entry is picked at random, by weight. If an entry is of no use to the player, its weight is set to 0
/// until the game is restarted.
struct SubRandomGroup {
    int Id = 0;
    std::vector<ShopGroup> Groups;
    mutable std::vector<float> Weight;

    /// Excludes entries that are of no use to the player, such as chips that he has at their highest level. For this it changes `Weight`, although it
    /// is const. Returns whether any entry is left.
    bool CheckSelfBuffAvaliable() const;
    void Resolve(const Tables& tables);

    FIELDS(Id, Groups, Weight)
};

struct RandomGroup {
    int Id = 0;
    std::string Type;  ///< unique name of the group
    std::vector<int> SubId;
    std::vector<const SubRandomGroup*> SubId_Ref;
    /// The group from which goods are picked instead if the player needs neither this group's goods nor upgrade parts for the circuit board. Its name
    /// is this group's `Type` + "_full". Null if there is none.
    const RandomGroup* Full_Ref = nullptr;
    mutable std::vector<float> Weight;

    bool CheckSelfBuffAvaliable() const;
    /// Picks goods at random. If nothing in this group is of use to the player any more, returns an upgrade part for the circuit board instead; if he
    /// has enough of these, too, picks from `Full_Ref`.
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
