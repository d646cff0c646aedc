// Checks of buffs, which the content checker runs: no battle may get stuck, and every line of buffs must be possible to complete.

#include <algorithm>
#include <bit>
#include <map>

#include "archive/tables/Tables.h"
#include "battle/combat/BuffKinds.h"
#include "battle/combat/RogueBuffPool.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "engine/base/Log.h"
#include "engine/scene/ContentCheck.h"

namespace Vantorel {

namespace {

constexpr int EPIC_LINE = 8;  ///< levels that the other buffs of a line must have in all; its epic buff is offered from `FULL_LINE` levels on

void Expect(bool isGood, const BuffEntity& buff, std::string_view expected) {
    if (!isGood) engine::LogError("buffs.json: buffs.{} {}: {}", buff.ID, buff.comments, expected);
}

void CheckNumber(const SpecialData& data, const BuffEntity& buff) {
    Expect(data.type == SpecialData::Type::None || (data.mulFix != 0 && data.max != 0), buff,
           "a number that depends on the battle needs a \"mulFix\" and a \"max\" other than 0");
}

void CheckCondition(const HitCondition* condition, const BuffEntity& buff) {
    if (auto* number = dynamic_cast<const SpecialInfoCondition*>(condition)) CheckNumber(number->data, buff);
}

/// Returns whether the trigger fits the kind of the buff. With another trigger the buff would never act.
bool HasItsTrigger(const BuffTemplateInst& effect) {
    using enum TriggerType;
    if (dynamic_cast<const GloabalBuffInst*>(&effect)) return effect.triggerType == Once;
    if (dynamic_cast<const HitDamageBuffInst*>(&effect)) return effect.triggerType == HitDamage;
    if (dynamic_cast<const AddBallBuffInst*>(&effect)) return effect.triggerType == AddBall;
    constexpr TriggerType NEVER_RAISED[] = {None, Once, HitDamage, HitCombo, StartShooting, AddBall, BeforeSkillPlay, OnBrickHealing, End};
    return std::ranges::count(NEVER_RAISED, effect.triggerType) == 0;
}

void CheckEffect(const BuffTemplateInst& effect, const BuffEntity& buff) {
    Expect(HasItsTrigger(effect), buff, fmt::format("triggerType: {} never triggers this kind of buff", engine::NameOf(effect.triggerType)));
    if (auto* conditional = dynamic_cast<const ConditionalBuffInst*>(&effect)) {
        CheckCondition(conditional->condition.get(), buff);
        float chance = conditional->rule.triggerProbability;
        Expect(chance <= 1, buff, fmt::format("triggerProbability: expected 1 at most, found {}; write 15 percent as \"15 %\"", chance));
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
    Expect(!hurts || action->rule.limitUseTime || action->condition, buff,
           "its own damage would trigger it again without end: give it a \"condition\", or set \"limitUseTime\" in its \"rule\"");
}

void CheckBuffs() {
    std::map<Classify, int> levels;  // of each line, without epics
    std::map<Classify, const BuffEntity*> epics;
    for (const auto& [id, buff] : Tb::buffTb().buffs) {
        for (const auto& effect : buff.buff)
            if (effect) CheckEffect(*effect, buff);
        if (buff.owner != OwnerGroup::LevelChoose) continue;
        Classify line = buff.tag.self & BuffUtils::mainTag;
        Expect(std::has_single_bit(static_cast<uint32_t>(line)), buff, "tag.self: expected exactly one main tag, such as Normal or Fire");
        Expect(buff.rarity != Rarity::Rare || buff.tag.required != Classify::None, buff,
               "tag.required: a rare buff needs a tag of which the player must already have buffs");
        if (buff.rarity == Rarity::Epic) epics[line] = &buff;
        else levels[line] += buff.maxLevel;
    }
    for (auto [line, epic] : epics)
        Expect(levels[line] >= EPIC_LINE, *epic,
               fmt::format("an epic buff needs {} levels of other buffs with its main tag, found {}", EPIC_LINE, levels[line]));
}

void CheckOffers() {
    for (const Buff::RogueRandomConfig* offer : engine::LoadFolder<Buff::RogueRandomConfig>("Data/Random"))
        for (const auto& [id, buff] : Tb::buffTb().buffs)
            if (Any(buff.owner & offer->Owner)) Expect(buff.rarity < Rarity::Legend, buff, "rarity: battles never offer buffs of the rarity Legend");
}

AT_START = engine::RegisterContentCheck("buffs", [] {
    CheckBuffs();
    CheckOffers();
    bool windEnds = Tb::buffTb().global.windLength > 0 && DataManager::elementTable().wind.windSpeed > 0;
    if (!windEnds)
        engine::LogError("windLength in buffs.json and windSpeed in Data/ElementTable must be above 0, or the wind never ends and blocks the turn");
});

}  // namespace

}  // namespace Vantorel
