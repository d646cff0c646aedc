// A held buff: which, at which level, how many times; and collections of them.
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

    /// One number for saved texts: exact for counts to 99 and levels to 999.
    int SaveKey() const { return id * 100000 + level * 100 + count; }
    static BuffData LoadKey(int key) { return {key / 100000, key % 100000 / 100, key % 100}; }

    const BuffEntity* entity() const;             ///< null, with an error, for an unknown id
    const BuffTemplateInst* inst() const;         ///< what the buff does at its level
    IconText description() const;
    Classify mainTag() const;
    Classify allTags() const;
    /// Epic buffs have one level, shown as the highest.
    int RarityInRogue() const;
    /// One level, while there is a next one.
    BuffData& Upgrade(int num);

    bool operator==(const BuffData&) const = default;
    FIELDS(id, level, count)
};

struct BuffDict {
    engine::OrderedMap<int, BuffData> buffs;

    const BuffData* Find(int id) const { return buffs.Find(id); }
    /// Adds up counts; a held buff keeps its level.
    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    /// Keeps the count; the higher level wins.
    void AddBuffOrUpgradeTo(const BuffData& data);

    auto begin() const { return buffs.begin(); }
    auto end() const { return buffs.end(); }
    FIELDS(buffs)
};

}  // namespace Vantorel
