// A bag of items with their counts, for what the player owns, gets or pays; and `ItemUtil`, which gives, takes and counts items of any kind.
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
    /// Reads the form that `ToString` writes: item numbers and counts, as in "500001:120;500002:3". Throws if a part is malformed.
    static ItemGroup LoadFromString(std::string_view content);
    std::string ToString() const;

    int Count(ItemType type) const { return Dict.Get(type); }
    void Add(ItemType type, int num);
    void Merge(const ItemGroup& other);
    /// Takes `num` items of a type out of the bag. If the bag has no more than that, the type's entry is removed.
    void Remove(ItemType type, int num);

    /// Gives the bag's content to the player. `log`: also reports it to analytics, with the reason.
    void Get(bool log, std::string_view reason) const;
    /// Whether the player owns all that is in the bag.
    bool IsEnough() const;
    /// Takes the bag's content from the player, and reports it to analytics.
    void Use(std::string_view reason) const;
    /// Shows the hint that the player can't pay this bag as a price.
    void ItemNotEnoughHint() const;

    FIELDS(Dict)
};

/// Gives, takes and counts the player's items. Coins, stamina, skills and skins are stored in fields of their own; every other kind is in the
/// bag `PlayerData::items`.
class ItemUtil {
public:
    static void Get(ItemType type, int num);
    static void Use(ItemType type, int num);
    static bool IsEnough(ItemType type, int num);
    static int Count(ItemType type);
};

}  // namespace Vantorel
