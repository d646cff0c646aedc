// The tables of chips, of the circuit board and of the upgrade tracks. Chips and the nodes of the board grant buffs, and base abilities that are
// added to the run's modifiers.
#pragma once

#include "archive/tables/ItemBuffGroup.h"
#include "core/data/DisplayTexts.h"

namespace Vantorel {
struct BuffDict;
struct GlobalGroup;
}  // namespace Vantorel

namespace cfg::Buff {

using Vantorel::FinalDesc;

struct BuffLevelGroup {
    engine::OrderedMap<int, int> Data;  ///< levels by buff id; an entry with the id 0 is ignored

    void AddToDict(Vantorel::BuffDict& dict) const;
    /// Adds the buffs of another group. A buff that is in both gets the higher level.
    void Merge(const BuffLevelGroup& other);
    FIELDS(Data)
};

struct BaseAbilityGroup {
    engine::OrderedMap<BaseAbility, float> Data;

    void AddToGlobalGroup(Vantorel::GlobalGroup& group) const;
    void Merge(const BaseAbilityGroup& other);
    static Vantorel::FormatInfo NumberFormat(BaseAbility ability, float amount);
    FIELDS(Data)
};

struct AbilityGroup {
    BuffLevelGroup BuffAbility;
    BaseAbilityGroup BaseAbility;

    void AddAbility(Vantorel::BuffDict& dict, Vantorel::GlobalGroup& group) const;
    void Merge(const AbilityGroup& other);

    // Lines for screens: base abilities first, then buffs. `old`: the abilities of the level below. Colours apply to the numbers.
    std::vector<FinalDesc> GetDescription(std::string_view color) const { return GetNewDescription(nullptr, color); }
    /// Describes only what `old` does not have; everything if `old` is null.
    std::vector<FinalDesc> GetNewDescription(const AbilityGroup* old, std::string_view color) const;
    /// Describes only what `old` has, too, with the old and the new value. Empty if `old` is null.
    std::vector<FinalDesc> GetUpgradeDescription(const AbilityGroup* old, std::string_view oldColor, std::string_view newColor) const;

    FIELDS(BuffAbility, BaseAbility)
};

struct ChipAbility {
    AbilityGroup Collect;  ///< while the chip is owned
    AbilityGroup Equip;    ///< while it is equipped
    FIELDS(Collect, Equip)
};

struct Chip {
    int Id = 0;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    std::string Comment;
    std::vector<ChipAbility> Ability;  ///< by level, at least one

    int maxLevel() const { return static_cast<int>(Ability.size()); }
    const ChipAbility& GetAbility(int level) const;
    FIELDS(Id, Rarity, Comment, Ability)
};
using ChipTb = KeyedTable<Chip, &Chip::Id>;

struct CircuitNode {
    int Id = 0;  ///< level x 100 + position
    engine::OrderedMap<ItemType, int> Cost;
    AbilityGroup Ability;
    FIELDS(Id, Cost, Ability)
};

class CircuitBoardTb : public KeyedTable<CircuitNode, &CircuitNode::Id> {
public:
    /// 0 for an empty board.
    int MaxLevel() const;
};

struct BuffGrowth {
    int Id = 0;
    std::string Field;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    std::vector<float> Value;
    FIELDS(Id, Field, Rarity, Value)
};
using BuffGrowthTb = KeyedTable<BuffGrowth, &BuffGrowth::Id, &BuffGrowth::Field>;

/// One level of an upgrade track.
struct Upgrage {
    UpgrageType Type = UpgrageType::Normal;
    int Level = 0;
    engine::OrderedMap<ItemType, int> Cost;
    int Buff = 0;  ///< id of the buff that this step raises by one level
    FIELDS(Type, Level, Cost, Buff)
};
using UpgradeTb = KeyedTable<Upgrage, &Upgrage::Type, &Upgrage::Level>;

}  // namespace cfg::Buff
