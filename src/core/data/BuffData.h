// A buff that the player holds, with its level and count; and `BuffDict`, a collection of them. What buffs do is in BuffTable.h.
#pragma once

#include "core/data/BuffTypes.h"
#include "engine/base/Collections.h"
#include "engine/base/Fields.h"

namespace Vantorel {

struct BuffEntity;
struct BuffTemplateInst;
struct IconText;

struct BuffData {
    int id = 0;
    int level = 0;  ///< from 0
    int count = 0;

    /// Returns the buff as one number for saves. Only correct for counts up to 99 and levels up to 999.
    int SaveKey() const { return id * 100000 + level * 100 + count; }
    static BuffData LoadKey(int key) { return {key / 100000, key % 100000 / 100, key % 100}; }

    const BuffEntity* entity() const;             ///< the buff's entry in the table; null, with an error in the log, if the id is unknown
    const BuffTemplateInst* inst() const;         ///< what the buff does at its level
    IconText description() const;
    Classify mainTag() const;
    Classify allTags() const;
    /// Returns the `Rarity` with which the buff is shown when the player can choose it. The rarity follows the level; epic buffs, which have a single
    /// level, show as legendary.
    int RarityInRogue() const;
    /// Raises the buff by one level (not by `num`), if the table has at least `num` more levels.
    BuffData& Upgrade(int num);

    bool operator==(const BuffData&) const = default;
    FIELDS(id, level, count)
};

struct BuffDict {
    engine::OrderedMap<int, BuffData> buffs;

    const BuffData* Find(int id) const { return buffs.Find(id); }
    /// Adds a buff. If the buff is already there, its count grows and its level stays.
    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    /// Adds a buff. If the buff is already there, it gets the higher of the two levels and its count stays.
    void AddBuffOrUpgradeTo(const BuffData& data);

    auto begin() const { return buffs.begin(); }
    auto end() const { return buffs.end(); }
    FIELDS(buffs)
};

}  // namespace Vantorel
