#include "core/data/BuffData.h"

#include <algorithm>

#include "core/data/BuffTable.h"
#include "engine/base/Log.h"

namespace Vantorel {

const BuffEntity* BuffData::entity() const { return BuffTb::Inst().GetBuff(id); }
const BuffTemplateInst* BuffData::inst() const { return BuffTb::Inst().GetBuffInst(*this); }
IconText BuffData::description() const { return BuffTb::Inst().GetBuffDescription(*this); }

Classify BuffData::allTags() const {
    const BuffEntity* found = entity();
    return found ? found->tag.self : Classify::None;
}
Classify BuffData::mainTag() const { return allTags() & BuffUtils::mainTag; }

int BuffData::RarityInRogue() const {
    const BuffEntity* found = entity();
    return found && found->rarity == Rarity::Epic ? static_cast<int>(Rarity::Legend) : level;
}

BuffData& BuffData::Upgrade(int num) {
    const BuffEntity* found = entity();
    if (found && level + num < found->maxLevel) ++level;
    return *this;
}

void BuffDict::AddBuff(const BuffData& data) {
    BuffData* held = buffs.Find(data.id);
    if (held) held->count += data.count;
    else buffs.Add(data.id, data);
}

void BuffDict::RemoveBuff(const BuffData& data) {
    BuffData* held = buffs.Find(data.id);
    if (!held) return;
    held->count -= data.count;
    if (held->count <= 0) buffs.Remove(data.id);
}

void BuffDict::AddBuffOrUpgradeTo(const BuffData& data) {
    BuffData* held = buffs.Find(data.id);
    if (!held) {
        buffs.Add(data.id, data);
        return;
    }
    if (data.level <= held->level) engine::LogError("New Level Less Then Old Level");
    const BuffEntity* entity = data.entity();
    held->level = std::max(held->level, data.level);
    if (entity) held->level = std::min(held->level, entity->maxLevel - 1);
}

}  // namespace Vantorel
