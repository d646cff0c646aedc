// A bag of items: what the player owns, what something costs. And the rules by which each kind of item is given, taken and counted.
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
    /// "500001:120;500002:3"
    static ItemGroup LoadFromString(std::string_view content);
    std::string ToString() const;

    int Count(ItemType type) const { return Dict.Get(type); }
    void Add(ItemType type, int num);
    void Merge(const ItemGroup& other);
    /// Taking all of a kind, or more, removes the kind.
    void Remove(ItemType type, int num);

    /// Gives the whole bag to the player.
    void Get(bool log, std::string_view reason) const;
    bool IsEnough() const;
    void Use(std::string_view reason) const;
    void ItemNotEnoughHint() const;

    FIELDS(Dict)
};

/// Coins, stamina, skills and skins have rules of their own; every other kind lies in the player's bag.
class ItemUtil {
public:
    static void Get(ItemType type, int num);
    static void Use(ItemType type, int num);
    static bool IsEnough(ItemType type, int num);
    static int Count(ItemType type);
};

}  // namespace Vantorel
