// The tables of chips, of the circuit board (the character's upgrade tree), and of the upgrades that the player buys one after the other. Chips and
// the upgrades of the circuit board grant buffs and base abilities. A base ability raises one of the modifiers of battles (GlobalGroup.h), such as
// attack.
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
    engine::OrderedMap<int, int> Data;  ///< levels of buffs, by buff id; an entry with the id 0 has no effect

    void AddToDict(Vantorel::BuffDict& dict) const;
    /// Adds the buffs of the group `other`. A buff that is in both groups gets the higher level.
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

    /// Returns a line of text for each base ability and each buff of this group. `color`: colour of the numbers.
    std::vector<FinalDesc> GetDescription(std::string_view color) const { return GetNewDescription(nullptr, color); }
    /// Returns a line of text for each base ability and each buff that this group has and `old` does not; for all if `old` is null. `old`: the
    /// abilities at the level below.
    std::vector<FinalDesc> GetNewDescription(const AbilityGroup* old, std::string_view color) const;
    /// Returns a line of text, with the old and the new value, for each base ability and each buff that both this group and `old` have; none if
    /// `old` is null. `old`: the abilities at the level below.
    std::vector<FinalDesc> GetUpgradeDescription(const AbilityGroup* old, std::string_view oldColor, std::string_view newColor) const;

    FIELDS(BuffAbility, BaseAbility)
};

struct ChipAbility {
    AbilityGroup Collect;  ///< what the chip does as long as the player owns it
    AbilityGroup Equip;  ///< what the chip does in addition while it is equipped
    FIELDS(Collect, Equip)
};

struct Chip {
    int Id = 0;
    Vantorel::Rarity Rarity = Vantorel::Rarity::Normal;
    std::string Comment;
    std::vector<ChipAbility> Ability;  ///< what the chip does at each of its levels; at least one

    int maxLevel() const { return static_cast<int>(Ability.size()); }
    const ChipAbility& GetAbility(int level) const;
    FIELDS(Id, Rarity, Comment, Ability)
};
using ChipTb = KeyedTable<Chip, &Chip::Id>;

/// An upgrade of the circuit board, the character's upgrade tree.
struct CircuitNode {
    int Id = 0;  ///< level of the circuit board x 100 + position in the level, see `CircuitBoardPos`
    engine::OrderedMap<ItemType, int> Cost;
    AbilityGroup Ability;
    FIELDS(Id, Cost, Ability)
};

class CircuitBoardTb : public KeyedTable<CircuitNode, &CircuitNode::Id> {
public:
    /// Returns the highest level of the circuit board, the character's upgrade tree.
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

/// An upgrade that the player buys for the character. Each `UpgrageType` is a series of upgrades, which are bought one after the other.
struct Upgrage {
    UpgrageType Type = UpgrageType::Normal;
    int Level = 0;
    engine::OrderedMap<ItemType, int> Cost;
    int Buff = 0;  ///< id of the buff that this upgrade gives the character, or raises by one level
    FIELDS(Type, Level, Cost, Buff)
};
using UpgradeTb = KeyedTable<Upgrage, &Upgrage::Type, &Upgrage::Level>;

}  // namespace cfg::Buff
