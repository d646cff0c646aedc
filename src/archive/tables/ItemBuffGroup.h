// The reward bundle of the whole game: counts of items, and chips. Tables embed it, and code builds, merges and grants it.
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
    std::vector<int> Buffs;  ///< ids of chips; an id may repeat
    /// The chips of a table's bundle, null where an id has none. Bundles made at run time leave it empty.
    std::vector<const Buff::Chip*> Buffs_Ref;

    ItemBuffGroup() = default;
    ItemBuffGroup(engine::OrderedMap<ItemType, int> items, std::vector<int> buffs = {}) : Items(std::move(items)), Buffs(std::move(buffs)) {}

    bool IsEmpty() const { return Items.empty() && Buffs.empty(); }
    void Add(ItemType type, int num) { Items[type] = engine::AddInt(Items.Get(type), num); }
    ItemBuffGroup& Merge(const ItemBuffGroup& other);
    /// Gives everything to the player.
    void Get(std::string_view reason) const;
    /// Whether the player has a use for it: not for chips of the top level, nor for parts that the board no longer needs.
    bool CheckBuffAvaliable() const;

    void Resolve(const Tables& tables);

    FIELDS(Items, Buffs)
};

}  // namespace cfg::Item

namespace Vantorel {
using cfg::Item::ItemBuffGroup;
}
