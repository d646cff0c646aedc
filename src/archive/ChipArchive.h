// The character's lasting upgrades: the chips that the player collects and equips, and the circuit board, the character's upgrade tree.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "archive/tables/Chips.h"

namespace Vantorel {

struct BuffDict;
struct GlobalGroup;

enum class EquipPos : int32_t { None = 0, Left1, Right1, Left2, Right2, Left3, Right3 };
ENUM_NAMES(EquipPos, None, Left1, Right1, Left2, Right2, Left3, Right3)

/// Position of an upgrade within its level of the circuit board, the character's upgrade tree.
enum class CircuitBoardPos : int32_t { First = 1, Left = 2, Right = 3, Big = 5 };
ENUM_NAMES(CircuitBoardPos, First, Left, Right, Big)

/// Icons and names of the chips, by chip id.
struct ChipTb {
    engine::OrderedMap<int, IconTextKey> chips;
    const IconTextKey* GetChip(int id) const;
    FIELDS(chips)
};

struct ChipData {
    int id = 0;
    int level = 0;  ///< 0 for a newly collected chip

    /// Returns the chip at the level at which the player owns it; at level 0 if he does not own it. For screens that show the chip as a reward.
    static ChipData AsOwned(int id);

    int SaveKey() const { return id * 1000 + level; }
    static ChipData LoadKey(int key) { return {key / 1000, key % 1000}; }

    const cfg::Buff::Chip* chip() const;  ///< the chip's row in the configuration table; null if the table does not contain it any more
    const cfg::Buff::ChipAbility& ability() const;
    Vantorel::Rarity rarity() const;
    bool canUpgrade() const;
    engine::AssetRef<engine::Sprite> icon() const;
    std::string name() const;

    /// Selects one of the chip's two effects: `&ChipAbility::Equip`, which it has while it is equipped, or `&ChipAbility::Collect`, which it has as
    /// long as the player owns it.
    using Effect = cfg::Buff::AbilityGroup cfg::Buff::ChipAbility::*;
    std::vector<FinalDesc> Description(Effect effect) const;
    /// Returns a line of text for each ability that the chip already had before its present level, with the old and the new value. Empty at level 0.
    std::vector<FinalDesc> DescriptionOnUpgrade(Effect effect) const;
    /// Returns a line of text for each ability that the chip has gained with its present level. At level 0 these are all abilities.
    std::vector<FinalDesc> NewDescriptionOnUpgrade(Effect effect) const;

    FIELDS(id, level)
};

struct ChipArchive {
    engine::OrderedMap<int, ChipData> allChips;
    engine::OrderedSet<int> viewedChips;
    engine::OrderedMap<EquipPos, int> equippedChips;  ///< chip ids by slot; 0 for an empty slot

    std::vector<const ChipData*> AllEquip() const;
    /// Returns a chip of the player; null if he doesn't own it, or if an update has removed it from the game. Such a chip stays in the player record.
    const ChipData* GetChipData(int id) const;
    bool CheckContainChip(int id) const { return allChips.Contains(id); }
    /// Whether the player can put chips into this slot. He can use the first four slots as soon as he owns a chip, and the others never.
    bool CheckUnlock(EquipPos pos) const;
    const ChipData* GetCurrentEquipped(EquipPos pos) const;
    bool CheckUpgrade(int id) const;
    bool CheckNotFullLevel(int id) const;

    /// Gives the player a chip, and saves. A new chip starts at level 0. If he owns the chip already, it rises by one level, up to its highest.
    /// Returns the chip as he now owns it; null, with an error in the log, if the table has no such chip.
    const ChipData* UpgradeOrGetNewChip(int id);
    bool CheckViewed(int id) const { return viewedChips.Contains(id); }
    void ViewChip(int id);
    void EquipOrReplace(EquipPos pos, int id);
    void RemoveEquip(EquipPos pos);
    /// Adds the effects of the player's chips: buffs to `buffs`, and modifiers such as attack and health to `group`. Every chip that he owns has an
    /// effect; an equipped chip has a second one.
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    /// Returns three lists as one text, such as "3:3002;4:4000|1:3;2:0|3;4": ids of owned chips with their `SaveKey`, slots with the ids of their
    /// chips, and ids of viewed chips.
    std::string ToString() const;
    static ChipArchive LoadFromString(std::string_view content);

    FIELDS(allChips, viewedChips, equippedChips)
};

/// An upgrade of the circuit board, the character's upgrade tree. The id is level x 100 + position.
struct CircuitNodeData {
    static constexpr int LevelDiv = 100, PosMod = 10;
    int id = 0;

    /// Logs an error if no upgrade of the circuit board with this id exists.
    explicit CircuitNodeData(int node);
    CircuitNodeData(int level, int position) : CircuitNodeData(level * LevelDiv + position) {}
    static bool Check(int id);  ///< whether an upgrade of the circuit board with this id exists, unlocked or not

    static int GetLevel(int id) { return id / LevelDiv; }
    static CircuitBoardPos GetPos(int id) { return static_cast<CircuitBoardPos>(id % PosMod); }
    int Level() const { return GetLevel(id); }
    CircuitBoardPos pos() const { return GetPos(id); }
    bool isBigNode() const { return pos() == CircuitBoardPos::Big; }

    const cfg::Buff::CircuitNode* node() const;
    engine::OrderedMap<ItemType, int> Cost() const;
    std::vector<FinalDesc> description() const;
};

/// The player's progress on the circuit board, the character's upgrade tree. `node`: the id of an upgrade.
struct CircuitBoardArchive {
    engine::OrderedSet<int> allNodes;  ///< ids of the unlocked upgrades of the circuit board

    bool IsUnlocked(int node) const { return allNodes.Contains(node); }
    /// Whether the upgrade `node` of the circuit board can be unlocked now: it is still locked, and its place in the tree has been reached. Does not
    /// check the price.
    bool CheckUnlockable(int node) const;
    /// Whether the player has too few upgrade parts (`ItemType::SkillUpgrade`) to unlock the rest of the circuit board.
    bool NeedsParts() const;
    /// Unlocks an upgrade of the circuit board, and saves. The caller has to check `CheckUnlockable` and take the price before.
    void UnlockNode(int node);
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    std::string ToString() const;  ///< returns the ids of the unlocked upgrades of the circuit board, such as "101;102"
    static CircuitBoardArchive LoadFromString(std::string_view content);

    FIELDS(allNodes)
};

}  // namespace Vantorel
