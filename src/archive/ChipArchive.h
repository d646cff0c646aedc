// The character's lasting upgrades: collected and equipped chips, and the nodes of the circuit board.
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

/// Where a node stands within its level of the board.
enum class CircuitBoardPos : int32_t { First = 1, Left = 2, Right = 3, Big = 5 };
ENUM_NAMES(CircuitBoardPos, First, Left, Right, Big)

/// Icons and names of the chips.
struct ChipTb {
    engine::OrderedMap<int, IconTextKey> chips;
    const IconTextKey* GetChip(int id) const;
    FIELDS(chips)
};

struct ChipData {
    int id = 0;
    int level = 0;  ///< 0 when newly collected

    /// At the level at which the player owns it: to show rewards.
    static ChipData AsOwned(int id);

    int SaveKey() const { return id * 1000 + level; }
    static ChipData LoadKey(int key) { return {key / 1000, key % 1000}; }

    const cfg::Buff::Chip* chip() const;  ///< null when the table has lost the row
    const cfg::Buff::ChipAbility& ability() const;
    Vantorel::Rarity rarity() const;
    bool canUpgrade() const;
    engine::AssetRef<engine::Sprite> icon() const;
    std::string name() const;

    /// What the chip does: when equipped, or for being owned.
    using Effect = cfg::Buff::AbilityGroup cfg::Buff::ChipAbility::*;
    std::vector<FinalDesc> Description(Effect effect) const;
    std::vector<FinalDesc> DescriptionOnUpgrade(Effect effect) const;     ///< against the level below
    std::vector<FinalDesc> NewDescriptionOnUpgrade(Effect effect) const;  ///< only what the level below lacks

    FIELDS(id, level)
};

struct ChipArchive {
    engine::OrderedMap<int, ChipData> allChips;
    engine::OrderedSet<int> viewedChips;
    engine::OrderedMap<EquipPos, int> equippedChips;  ///< 0: emptied

    std::vector<const ChipData*> AllEquip() const;
    const ChipData* GetChipData(int id) const { return allChips.Find(id); }
    bool CheckContainChip(int id) const { return allChips.Contains(id); }
    /// Four slots open with the first chip.
    bool CheckUnlock(EquipPos pos) const;
    const ChipData* GetCurrentEquipped(EquipPos pos) const;
    bool CheckUpgrade(int id) const;
    bool CheckNotFullLevel(int id) const;

    /// Collecting: a new chip starts at level 0, an owned one rises while it can. Null for an unknown chip.
    const ChipData* UpgradeOrGetNewChip(int id);
    bool CheckViewed(int id) const { return viewedChips.Contains(id); }
    void ViewChip(int id);
    void EquipOrReplace(EquipPos pos, int id);
    void RemoveEquip(EquipPos pos);
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    /// "3:3002;4:4000|1:3;2:0|3;4"
    std::string ToString() const;
    static ChipArchive LoadFromString(std::string_view content);

    FIELDS(allChips, viewedChips, equippedChips)
};

struct CircuitNodeData {
    static constexpr int LevelDiv = 100, PosMod = 10;
    int id = 0;

    /// An id that the board lacks is reported.
    explicit CircuitNodeData(int node);
    CircuitNodeData(int level, int position) : CircuitNodeData(level * LevelDiv + position) {}
    static bool Check(int id);

    static int GetLevel(int id) { return id / LevelDiv; }
    static CircuitBoardPos GetPos(int id) { return static_cast<CircuitBoardPos>(id % PosMod); }
    int Level() const { return GetLevel(id); }
    CircuitBoardPos pos() const { return GetPos(id); }
    bool isBigNode() const { return pos() == CircuitBoardPos::Big; }

    const cfg::Buff::CircuitNode* node() const;
    engine::OrderedMap<ItemType, int> Cost() const;
    std::vector<FinalDesc> description() const;
};

struct CircuitBoardArchive {
    engine::OrderedSet<int> allNodes;

    bool IsUnlocked(int node) const { return allNodes.Contains(node); }
    /// A node opens beside or above an unlocked one.
    bool CheckUnlockable(int node) const;
    /// More upgrade parts than the player has.
    bool NeedsParts() const;
    /// The caller has asked whether it may, and paid.
    void UnlockNode(int node);
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    std::string ToString() const;  ///< "101;102"
    static CircuitBoardArchive LoadFromString(std::string_view content);

    FIELDS(allNodes)
};

}  // namespace Vantorel
