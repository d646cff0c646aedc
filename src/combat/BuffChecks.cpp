// Checks of buffs, which the content checker runs: no battle may get stuck, and every line of buffs must be possible to complete.

#include <algorithm>
#include <bit>
#include <map>

#include "archive/tables/Tables.h"
#include "combat/BuffKinds.h"
#include "combat/RogueBuffPool.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

namespace {

constexpr int EPIC_LINE = 8;  ///< levels of a line that a player must be able to collect before its epic buff

void Expect(bool isGood, const BuffEntity& buff, std::string_view expected) {
    if (!isGood) engine::LogError("buffs.json: buffs.{} {}: {}", buff.ID, buff.comments, expected);
}

void CheckNumber(const SpecialData& data, const BuffEntity& buff) {
    Expect(data.type == SpecialData::Type::None || (data.mulFix != 0 && data.max != 0), buff,
           "a number read from the run needs \"mulFix\" and \"max\"");
}

void CheckCondition(const HitCondition* condition, const BuffEntity& buff) {
    if (auto* number = dynamic_cast<const SpecialInfoCondition*>(condition)) CheckNumber(number->data, buff);
}

/// Whether the trigger fits the kind of the buff: with another one it would never act.
bool HasItsTrigger(const BuffTemplateInst& effect) {
    using enum TriggerType;
    if (dynamic_cast<const GloabalBuffInst*>(&effect)) return effect.triggerType == Once;
    if (dynamic_cast<const HitDamageBuffInst*>(&effect)) return effect.triggerType == HitDamage;
    if (dynamic_cast<const AddBallBuffInst*>(&effect)) return effect.triggerType == AddBall;
    constexpr TriggerType NEVER_RAISED[] = {None, Once, HitDamage, HitCombo, StartShooting, AddBall, BeforeSkillPlay, OnBrickHealing, End};
    return std::ranges::count(NEVER_RAISED, effect.triggerType) == 0;
}

void CheckEffect(const BuffTemplateInst& effect, const BuffEntity& buff) {
    Expect(HasItsTrigger(effect), buff, fmt::format("triggerType: {} never comes for what it does", engine::NameOf(effect.triggerType)));
    if (auto* conditional = dynamic_cast<const ConditionalBuffInst*>(&effect)) {
        CheckCondition(conditional->condition.get(), buff);
        float chance = conditional->rule.triggerProbability;
        Expect(chance <= 1, buff, fmt::format("triggerProbability: {} is more than always: 15 of 100 are \"15 %\"", chance));
    }
    if (auto* hit = dynamic_cast<const HitDamageBuffInst*>(&effect)) CheckNumber(hit->addition, buff);
    if (auto* balls = dynamic_cast<const AddBallBuffInst*>(&effect)) {
        CheckCondition(balls->condition.get(), buff);
        CheckNumber(balls->addition, buff);
    }
    auto* action = dynamic_cast<const ConditionActionBuffInst*>(&effect);
    if (!action) return;
    CheckNumber(action->argSetting.value, buff);
    bool hurts = action->actionType == ActionPlayer::Type::PlaySkill || action->actionType == ActionPlayer::Type::SetDamage;
    Expect(!hurts || action->rule.limitUseTime || action->condition, buff, "its own damage would trigger it again without end: limit its uses");
}

void CheckBuffs() {
    std::map<Classify, int> levels;  // of each line, without epics
    std::map<Classify, const BuffEntity*> epics;
    for (const auto& [id, buff] : Tb::buffTb().buffs) {
        for (const auto& effect : buff.buff)
            if (effect) CheckEffect(*effect, buff);
        if (buff.owner != OwnerGroup::LevelChoose) continue;
        Classify line = buff.tag.self & BuffUtils::mainTag;
        Expect(std::has_single_bit(static_cast<uint32_t>(line)), buff, "expected exactly one main tag");
        Expect(buff.rarity != Rarity::Rare || buff.tag.required != Classify::None, buff, "a rare buff needs a line that leads to it");
        if (buff.rarity == Rarity::Epic) epics[line] = &buff;
        else levels[line] += buff.maxLevel;
    }
    for (auto [line, epic] : epics) Expect(levels[line] >= EPIC_LINE, *epic, fmt::format("its line has only {} levels without it", levels[line]));
}

void CheckOffers() {
    for (const Buff::RogueRandomConfig* offer : engine::LoadFolder<Buff::RogueRandomConfig>("Data/Random"))
        for (const auto& [id, buff] : Tb::buffTb().buffs)
            if (Any(buff.owner & offer->Owner)) Expect(buff.rarity < Rarity::Legend, buff, "legends are never offered in a battle");
}

AT_START = engine::RegisterContentCheck("buffs", [] {
    CheckBuffs();
    CheckOffers();
    bool windEnds = Tb::buffTb().global.windLength > 0 && DataManager::elementTable().wind.windSpeed > 0;
    if (!windEnds) engine::LogError("the wind needs a length and a speed: an airflow that never ends holds the turn");
});

}  // namespace

}  // namespace Vantorel
