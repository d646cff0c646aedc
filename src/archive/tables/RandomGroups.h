// What one purchase or drop hands out, and the two-stage random draw of such goods.
//
// Draws are seeded by the caller, who keeps the seed: what a screen shows for a seed is what is granted later. The game's random
// numbers go on as if nothing had been drawn.
#pragma once

#include <string>
#include <vector>

#include "archive/tables/ItemBuffGroup.h"

namespace cfg::Item {

struct ShopGroup {
    ItemBuffGroup Goods;
    float PriceOff = 0;  ///< shown as a percentage off; the price is final already
    engine::OrderedMap<ItemType, int> NewPrice;

    ShopGroup& Merge(const ShopGroup& other);
    void Resolve(const Tables& tables) { Goods.Resolve(tables); }

    FIELDS(Goods, PriceOff, NewPrice)
};

/// Weights are run-time state: an entry's weight is 0 from the moment that nothing of it can be used any more, for the run.
struct SubRandomGroup {
    int Id = 0;
    std::vector<ShopGroup> Groups;
    mutable std::vector<float> Weight;

    /// Whether anything is left to draw.
    bool CheckSelfBuffAvaliable() const;
    void Resolve(const Tables& tables);

    FIELDS(Id, Groups, Weight)
};

struct RandomGroup {
    int Id = 0;
    std::string Type;  ///< unique name
    std::vector<int> SubId;
    std::vector<const SubRandomGroup*> SubId_Ref;
    const RandomGroup* Full_Ref = nullptr;  ///< "<type>_full": what takes its place once the player has all of it
    mutable std::vector<float> Weight;

    bool CheckSelfBuffAvaliable() const;
    /// With nothing left to draw: one skill upgrade, at the price of what was drawn. Once the board needs none, a draw of `Full_Ref`.
    ShopGroup GetRandomResult(int seed) const;
    void Resolve(const Tables& tables);

    FIELDS(Id, Type, SubId, Weight)
};

class SubRandomGroupTb : public KeyedTable<SubRandomGroup, &SubRandomGroup::Id> {};

class RandomGroupTb : public KeyedTable<RandomGroup, &RandomGroup::Id> {
public:
    /// Names are unique as well.
    void Load(const engine::Json& json, std::string_view source);
    const RandomGroup* GetById(int id) const { return GetOrDefault(id); }
    const RandomGroup* GetByType(const std::string& type) const;

private:
    std::map<std::string, size_t> types_;
};

}  // namespace cfg::Item
