// `ItemGroup` is a set of items with their counts, for what the player owns, gets or pays. `ItemUtil` gives, takes and counts items of any type.
#pragma once

#include <string>
#include <string_view>

#include "core/GameTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct ItemGroup {
    engine::OrderedMap<ItemType, int> Dict;

    ItemGroup() = default;
    explicit ItemGroup(engine::OrderedMap<ItemType, int> items) : Dict(std::move(items)) {}
    /// Reads the text that `ToString` writes: numbers of items with their counts, such as "500001:120;500002:3". Throws if a part is malformed.
    static ItemGroup LoadFromString(std::string_view content);
    std::string ToString() const;

    int Count(ItemType type) const { return Dict.Get(type); }
    void Add(ItemType type, int num);
    void Merge(const ItemGroup& other);
    /// Removes `num` items of a type from this group. If it has no more than `num`, the type is removed.
    void Remove(ItemType type, int num);

    /// Gives the items of this group to the player. `log`: also reports them to analytics, with the reason.
    void Get(bool log, std::string_view reason) const;
    /// Whether the player owns all items of this group, for example to pay them as a price.
    bool IsEnough() const;
    /// Takes the items of this group from the player, and reports that to analytics. Skins aren't taken, but put on.
    void Use(std::string_view reason) const;
    /// Shows a hint that the player has too few items to pay this group as a price.
    void ItemNotEnoughHint() const;

    FIELDS(Dict)
};

/// Gives, takes and counts the player's items. Skins and skills can't be taken: `Use` puts a skin on, and does nothing with a skill. Skills can't be
/// counted either.
class ItemUtil {
public:
    static void Get(ItemType type, int num);
    static void Use(ItemType type, int num);
    static bool IsEnough(ItemType type, int num);
    static int Count(ItemType type);
};

}  // namespace Vantorel
