// `BuffData` is a buff that the player has, with its level and count. `BuffDict` is a collection of such buffs. BuffTable.h tells what buffs do.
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
    int level = 0;  ///< counted from 0
    int count = 0;

    /// Returns the buff as one number, for the player record. Only correct for counts up to 99 and levels up to 999.
    int SaveKey() const { return id * 100000 + level * 100 + count; }
    static BuffData LoadKey(int key) { return {key / 100000, key % 100000 / 100, key % 100}; }

    const BuffEntity* entity() const;             ///< returns the buff's entry in the table; if there is none, logs an error and returns null
    const BuffTemplateInst* inst() const;         ///< returns what the buff does at its level; null if the table lacks the buff
    IconText description() const;
    Classify mainTag() const;
    Classify allTags() const;
    /// Returns the `Rarity` with which the buff is offered to the player: `Legend` for epic buffs, otherwise the buff's level as a `Rarity` value.
    int RarityInRogue() const;
    /// Raises the buff by one level; a no-op if it has its highest level. `num` must be 1: a higher number doesn't raise the buff further.
    BuffData& Upgrade(int num);

    bool operator==(const BuffData&) const = default;
    FIELDS(id, level, count)
};

struct BuffDict {
    engine::OrderedMap<int, BuffData> buffs;

    const BuffData* Find(int id) const { return buffs.Find(id); }
    /// Adds a buff. If the collection already contains this buff, only its count grows, and its level stays.
    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    /// Adds a buff. If the collection already contains this buff, raises it to the level of `data`, and its count stays. Logs an error if the buff
    /// already has that level or a higher one.
    void AddBuffOrUpgradeTo(const BuffData& data);

    auto begin() const { return buffs.begin(); }
    auto end() const { return buffs.end(); }
    FIELDS(buffs)
};

}  // namespace Vantorel
