#include "core/data/BuffTable.h"

#include <algorithm>

#include "core/data/DecodedTable.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Statics.h"

namespace Vantorel {

Classify TagInfo::mainTag() const { return self & BuffUtils::mainTag; }

IconText BuffEntity::Description(int level) const { return {descriptionKey, formatInfo[static_cast<size_t>(level)]}; }

std::string BuffEntity::GetAllLevelHighLightSelfDetail(int level, std::string_view highlight, std::string_view other) const {
    std::vector<std::string> texts;
    for (size_t i = 0; i < formatInfo.size(); ++i)
        for (size_t j = 0; j < formatInfo[i].size(); ++j) {
            if (texts.size() <= j) texts.resize(j + 1);
            texts[j] += (i > 0 ? "/" : "") + formatInfo[i][j].ToRich(static_cast<int>(i) == level ? highlight : other);
        }
    return descriptionKey.FormartDetail(texts);
}

std::string BuffEntity::GetCurToNextDetail(int level, std::string_view oldColor, std::string_view newColor) const {
    std::vector<std::string> texts;
    if (!formatInfo.empty()) {
        int last = static_cast<int>(formatInfo.size()) - 1;
        int current = std::clamp(level, 0, last), next = std::clamp(current + 1, 0, last);
        const auto& numbers = formatInfo[static_cast<size_t>(current)];
        const auto& later = formatInfo[static_cast<size_t>(next)];
        for (size_t j = 0; j < numbers.size(); ++j) {
            texts.push_back(numbers[j].ToRich(oldColor));
            if (next > current && j < later.size()) texts.back() += "->" + later[j].ToRich(newColor);
        }
    }
    return descriptionKey.FormartDetail(texts);
}

namespace {
DecodedTable<BuffTb> table("BuffEntityTable");
AT_START = engine::RegisterReset([] { table.Reset(); });
}  // namespace

void BuffTb::Load() { table.Load(); }
const BuffTb& BuffTb::Inst() { return table.Get(); }

const BuffEntity* BuffTb::GetBuff(int id) const {
    const BuffEntity* found = buffs.Find(id);
    if (!found) engine::LogError("Buff Key Error : {}", id);
    return found;
}

const BuffTemplateInst* BuffTb::GetBuffInst(const BuffData& data) const {
    const BuffEntity* found = GetBuff(data.id);
    if (!found || found->buff.empty()) return nullptr;
    if (data.level >= found->maxLevel) engine::LogError("Buff Level Error : {}", data.id);
    return found->buff[static_cast<size_t>(std::clamp(data.level, 0, static_cast<int>(found->buff.size()) - 1))].get();
}

IconText BuffTb::GetBuffDescription(const BuffData& data) const {
    const BuffEntity* found = buffs.Find(data.id);
    if (!found) {
        engine::LogError("Buff Key Error : {} level-{}", data.id, data.level);
        return {};
    }
    if (data.level >= found->maxLevel) engine::LogError("Buff Level Error : {}", data.id);
    return found->formatInfo.empty() ? IconText{found->descriptionKey, {}}
                                     : found->Description(std::clamp(data.level, 0, static_cast<int>(found->formatInfo.size()) - 1));
}

std::vector<const BuffEntity*> BuffTb::GetBuffs(OwnerGroup group) const {
    std::vector<const BuffEntity*> found;
    for (const auto& [id, entity] : buffs)
        if (entity.owner == group) found.push_back(&entity);
    return found;
}

const std::vector<Classify>& BuffUtils::AllTags() {
    static const std::vector<Classify> tags = [] {
        std::vector<Classify> all;
        for (const engine::EnumEntry& entry : engine::EnumOf<Classify>().Entries())
            if (entry.value != 0) all.push_back(static_cast<Classify>(entry.value));
        return all;
    }();
    return tags;
}

Classify BuffUtils::TagByString(std::string_view input) {
    Classify tags = Classify::None;
    for (Classify tag : {Classify::Fire, Classify::Ice, Classify::Wind, Classify::Thunder, Classify::Bomb, Classify::Laser, Classify::Split})
        if (input.find(engine::NameOf(tag)) != std::string_view::npos) tags |= tag;
    return tags;
}

std::vector<BuffData> BuffUtils::SelectLevelEntry(int seed, int buffCnt, int debuffCnt) {
    engine::SeededDraws same(seed);
    engine::RandomGenerator& random = engine::GameRandom();

    std::vector<BuffData> chosen;
    Classify used = Classify::None;
    auto draw = [&](OwnerGroup owner, int count) {
        for (; count > 0; --count) {
            auto candidates = BuffTb::Inst().GetBuffs(owner);
            std::erase_if(candidates, [&](const BuffEntity* entity) { return Any(entity->tag.self & used); });
            if (candidates.empty()) return;
            const BuffEntity& entity = *candidates[static_cast<size_t>(random.Range(0, static_cast<int>(candidates.size())))];
            used |= entity.tag.self;
            chosen.push_back({entity.ID, random.Range(0, entity.maxLevel), 1});
            engine::LogInfo("{}", entity.comments);
        }
    };
    draw(OwnerGroup::LevelEntryBuff, buffCnt);
    draw(OwnerGroup::LevelEntryDebuff, debuffCnt);

    return chosen;
}

}  // namespace Vantorel
