#include "battle/combat/RogueBuffs.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/SaveUtil.h"
#include "battle/BallManager.h"
#include "battle/BaseBall.h"
#include "battle/SkillManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/ElementManager.h"
#include "battle/combat/RogueManager.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "engine/base/Log.h"

namespace Vantorel::Rogue {

REGISTER_DATA_ASSET(RogueBuffAsset)
REGISTER_RECORD(AddSkillBuff)
REGISTER_RECORD(BallSkillBuff)
REGISTER_RECORD(CharacterBuff)
REGISTER_RECORD(BaseAddDamageBuff)
REGISTER_RECORD(ConditionAddDamageBuff)
REGISTER_RECORD(DamageTypeAddDamageBuff)
REGISTER_RECORD(SkillWithElementBuff)
REGISTER_RECORD(SpecialBuff)
REGISTER_RECORD(ConditionActionBuff)
REGISTER_RECORD(WeatherBuff)
REGISTER_RECORD(BuffGroup)

template <class T, class V>
static void EraseOne(std::vector<T>& list, const V& value) {
    if (auto found = std::ranges::find(list, value); found != list.end()) list.erase(found);
}

// --- Counts and skills ---

void AddSkillBuff::AddBuff(RogueManager& run) { run.currentSkills.push_back(skill); }
void AddSkillBuff::RemoveBuff(RogueManager& run) { EraseOne(run.currentSkills, skill); }

void BallSkillBuff::Change(RogueManager& run, int sign) const {
    run.ballAddCnt += sign * ballCnt;
    run.skillAddCnt[static_cast<size_t>(skillType)] += sign * ballCnt;
    run.ballMulCnt += static_cast<float>(sign) * ballMultiple;
    run.shootSpecialIntervalReduce += sign * shootSpecialIntervalReduction;
    if (auto* balls = BallManager::Instance()) balls->RefreshBall();
}

void CharacterBuff::AddBuff(RogueManager&) {
    if (GetProps != PropsType::None) ArchiveUtil::UnlockProp(GetProps);
    if (GetReflact) SaveUtil::SetBool(SaveConst::keySightingLineReflect, true);
    if (SkillQuickFull) SaveUtil::SetBool(SaveConst::keySkillQuickFull, true);
}

// --- Damage ---

DamageBuff& DamageBuff::operator+=(const DamageBuff& other) {
    baseAdd = baseAdd + other.baseAdd;
    criticalDamage = criticalDamage + other.criticalDamage;
    healthPercent = healthPercent + other.healthPercent;
    killRate = killRate + other.killRate;
    return *this;
}

void BaseAddDamageBuff::AddBuff(RogueManager& run) { run.damageBuffs.push_back(this); }
void BaseAddDamageBuff::RemoveBuff(RogueManager& run) { EraseOne(run.damageBuffs, this); }

void ConditionAddDamageBuff::AddBuff(RogueManager& run) {
    BaseAddDamageBuff::AddBuff(run);
    prd_ = {};
    prd_.Init(probability);
}

bool ConditionAddDamageBuff::ConditionTrue(const HitContext& hit) {
    return StatisticsUtil::Compare(hit.hitCount, combo, comboCompare) && hit.ball &&
           StatisticsUtil::Compare(hit.ball->Shooting.id, ballID, ballCompare) && prd_.PRDRoll();
}

bool DamageTypeAddDamageBuff::ConditionTrue(const HitContext& hit) {
    return RogueUtil::IsDamageType(hit.damageType, damageType) && (!onlyElementSkill || RogueUtil::IsElementSkill(hit.damageType));
}

// --- Skills and elements ---

void SkillWithElementBuff::AddBuff(RogueManager& run) { run.currentSkillWithElement.push_back(this); }
void SkillWithElementBuff::RemoveBuff(RogueManager& run) { EraseOne(run.currentSkillWithElement, this); }

SpecialFlags& SpecialFlags::Set(const SpecialFlags& flags, bool value) {
    for (bool SpecialFlags::* flag : {&SpecialFlags::iceBreak, &SpecialFlags::windDouble, &SpecialFlags::splitWithSkill})
        if (flags.*flag) this->*flag = value;
    return *this;
}
void SpecialBuff::AddBuff(RogueManager& run) { run.specialBuff.Set(buff, true); }
void SpecialBuff::RemoveBuff(RogueManager& run) { run.specialBuff.Set(buff, false); }

void ConditionActionBuff::OnHitEvent(StatisticsType event, HitContext& hit) {
    if (event != query.quest.type || !hit.brick || !StatisticsUtil::Query(query)) return;
    engine::Vector2 place = hit.brick->Center();
    auto play = [&](SkillType skill) { SkillManager::PlaySkill(skill, hit.elementType, place, &hit, 1, true); };
    switch (action) {
        case TriggerAction::Bomb: return play(SkillType::BombSkill);
        case TriggerAction::Split: return play(SkillType::SplitSkill);
        case TriggerAction::Laser:
            DataManager::ballTable().laser.playEffect.GetValue(hit.elementType).Play(place);
            return play(SkillType::LaserSkill);
        case TriggerAction::Lighting: return ElementManager::Instance()->OnThunderHit(*hit.brick, hit, 1);
        case TriggerAction::None: return;
    }
}

void WeatherBuff::AddBuff(RogueManager&) {
    roundExecutor_.Init(roundTriggerRule);
    elementExecutor_.Init(elementTriggerRule);
}

void WeatherBuff::RoundEnd() {
    if (!roundExecutor_.TryTrigger()) return;
    const FireConfig& fire = DataManager::elementTable().fire;
    float damage = element == ElementType::Fire ? fire.elementDamage.Value() * static_cast<float>(fire.maxLayer) : 0;
    auto* elements = ElementManager::Instance();
    elements->Start(elements->Weather(weatherEffectPre, weatherEffect, [this, elements, damage](int shakesLeft) {
        if (shakesLeft == 0) elements->StrikeField(element, elementExecutor_, {.damage = damage});
    }));
}

// --- Groups ---

template <class F>
static void ForEachMember(const std::vector<BuffRef>& members, F&& act) {
    for (const BuffRef& member : members) {
        if (!member) continue;
        if (member->buff->buffType == RogueBuffType::SubBuff) act(member);
        else engine::LogError("{} Type Error", member->Path());
    }
}

void BuffGroup::AddBuff(RogueManager& run) {
    ForEachMember(SubBuff, [&](const BuffRef& member) { run.AddBuff(member); });
}
void BuffGroup::RemoveBuff(RogueManager& run) {
    ForEachMember(SubBuff, [&](const BuffRef& member) { run.RemoveBuff(member); });
}

}  // namespace Vantorel::Rogue
