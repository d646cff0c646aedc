// A reward: items with their counts, and chips. Rewards without chips can also be an `ItemGroup`.
#pragma once

#include <string_view>
#include <vector>

#include "archive/tables/TableTypes.h"
#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Math.h"

namespace cfg::Buff {
struct Chip;
}

namespace cfg::Item {

struct ItemBuffGroup {
    engine::OrderedMap<ItemType, int> Items;
    std::vector<int> Buffs;  ///< ids of chips; an id that occurs twice gives the chip twice
    /// For each chip in `Buffs` its row in the chip table; null for an unknown id. Empty if the reward was not loaded from a table.
    std::vector<const Buff::Chip*> Buffs_Ref;

    ItemBuffGroup() = default;
    ItemBuffGroup(engine::OrderedMap<ItemType, int> items, std::vector<int> buffs = {}) : Items(std::move(items)), Buffs(std::move(buffs)) {}

    bool IsEmpty() const { return Items.empty() && Buffs.empty(); }
    void Add(ItemType type, int num) { Items[type] = engine::AddInt(Items.Get(type), num); }
    ItemBuffGroup& Merge(const ItemBuffGroup& other);
    /// Gives the items and the chips to the player, and reports them to analytics with the reason.
    void Get(std::string_view reason) const;
    /// Whether the reward is of use to the player. It is not if it contains chips and he has all of them at their highest level, or if it consists of
    /// upgrade parts (`ItemType::SkillUpgrade`) and he has enough of them.
    bool CheckBuffAvaliable() const;

    void Resolve(const Tables& tables);

    FIELDS(Items, Buffs)
};

}  // namespace cfg::Item

namespace Vantorel {
using cfg::Item::ItemBuffGroup;
}
