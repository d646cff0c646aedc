#include "battle/StatisticsManager.h"

#include <cmath>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "battle/bricks/BaseBrick.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"

namespace Vantorel {

REGISTER_COMPONENT(StatisticsManager)

void StatisticsManager::Init() {
    currentLevel.Clear();
    currentRound.Clear();
    RecordData& record = ArchiveUtil::Record();
    record.EndSum(RecTime::Level);
    record.EndSum(RecTime::Round);
    record.CheckRefresh();
}

void StatisticsManager::RoundEnd() {
    OnRoundEnd();
    PlatformPort::Get().LogBattleRound();
    currentLevel.Merge(currentRound);
    OnRoundEndAfterMerge();
    currentRound.Clear();
    ArchiveUtil::Record().EndSum(RecTime::Round);
}

void StatisticsManager::LevelEnd() {
    OnLevelEnd();
    RoundEnd();
    global.Merge(currentLevel);
    currentLevel.Clear();
    ArchiveUtil::Record().EndSum(RecTime::Level);
}

int StatisticsManager::Query(const StatisticableEvent& input, QueryType scope) const {
    switch (scope) {
        case QueryType::Global: return global.Get(input);
        case QueryType::Level: return currentLevel.Get(input);
        case QueryType::Round: return currentRound.Get(input);
        default: return 0;
    }
}

void StatisticsManager::Restore(const StatisticableEvent& input, int count) {
    for (; count > 0; --count) currentLevel.Add(input, 0);
}

void StatisticsManager::TriggerStatisticsEvent(const StatisticableEvent& input, float number) {
    currentRound.Add(input, number);
    OnStatisticsEventEnd(input);
}

void StatisticsManager::TriggerComboAdd(HitContext& hit) {
    TriggerStatisticsEvent({.type = StatisticsType::Combo}, static_cast<float>(hit.comboAdd));
    OnComboAdd(hit);
    EventRecord::OnCombo(hit.comboAdd);
}

void StatisticsManager::TriggerDamageEvent(HitContext& hit, float damage) {
    BrickType type = hit.brick ? hit.brick->brickType() : BrickType::None;
    TriggerStatisticsEvent({.type = StatisticsType::Damage, .damage = hit.damageType, .brick = type}, damage);
    EventRecord::OnDamage(hit.damageType, hit.brick ? std::optional(hit.brick->Counted()) : std::nullopt, damage);
    OnDamage(hit, damage);
}

void StatisticsManager::TriggerKillBrickEvent(BaseBrick& brick, HitContext& hit, bool addCount) {
    if (addCount) TriggerStatisticsEvent({.type = StatisticsType::Kill, .damage = hit.damageType, .brick = brick.brickType()}, 0);
    OnBrickKill(hit, addCount);
}

void StatisticsManager::TriggerDestroyBrickEvent(BrickType type) {
    TriggerStatisticsEvent({.type = StatisticsType::Destroy, .brick = type}, 0);
    OnBrickDestroy(type);
}

void StatisticsManager::TriggerCollectPropsEvent(BaseBrick& brick) {
    TriggerStatisticsEvent({.type = StatisticsType::Kill, .brick = brick.brickType()}, 0);
    OnCollectProps(brick);
}

void StatisticsManager::TriggerCharacterEvolution(ElementType type) {
    TriggerStatisticsEvent({.type = StatisticsType::Evolution}, 0);
    auto skill = static_cast<CharacterSkill>(type);  // a skill has the number of its element
    OnEvolution(skill);
    EventRecord::OnCharacterSkill(skill);
}

void StatisticsManager::TriggerUseProps(PropTypeNew type) {
    TriggerStatisticsEvent({.type = StatisticsType::PropsUse, .props = type}, 0);
    OnUseProps(type);
}

void StatisticsManager::TriggerSkill(HitContext* hit, SkillType skill, bool first) {
    EventRecord::OnTriggerSkill(skill);
    TriggerStatisticsEvent({.type = StatisticsType::SkillOrElement, .skill = skill}, 0);
    OnSkill(hit, skill, first);
}

void StatisticsManager::TriggerElement(HitContext* hit, ElementType element, bool first) {
    EventRecord::OnTriggerElement(element);
    TriggerStatisticsEvent({.type = StatisticsType::SkillOrElement, .element = element}, 0);
    OnElement(hit, element, first);
}

void StatisticsManager::TriggerAccelerat() {
    TriggerStatisticsEvent({.type = StatisticsType::StartAccelerat}, 0);
    OnAccelerat();
}

void StatisticsManager::TriggerNiceCombo(int level) {
    EventRecord::OnNiceCombo(level);
    TriggerStatisticsEvent({.type = StatisticsType::StartNiceCombo}, static_cast<float>(level));
    OnNiceCombo(level);
}

void StatisticsManager::TriggerEnergyFull() {
    EventRecord::OnEnergyFull();
    TriggerStatisticsEvent({.type = StatisticsType::EnergyFull}, 0);
    OnEnergyFull();
}

void StatisticsManager::TriggerSelectBuff(const BuffData& buff) {
    EventRecord::OnSelectBuff(buff);
    OnSelectBuff(buff);
}

void StatisticsManager::TriggerDamageCrit(HitContext& hit) {
    OnDamageCrit(hit);
    EventRecord::OnCrit(1);
}

void StatisticsManager::TriggerShieldBreak(HitContext& hit) {
    OnShieldBreak(hit);
    if (hit.brick) EventRecord::OnBrokenShield(hit.brick->Counted());
}

// --- Comparing ---

namespace {

template <class T>
bool CompareOrder(T a, T b, CompareType type) {
    switch (type) {
        case CompareType::Greater: return a > b;
        case CompareType::GreaterOrEqual: return a >= b;
        case CompareType::Less: return a < b;
        case CompareType::LessOrEqual: return a <= b;
        case CompareType::NotEqual: return a != b;
        case CompareType::True: return true;
        case CompareType::False: return false;
        default: engine::LogError("CompareType Error : {}", engine::NameOf(type)); return false;
    }
}

}  // namespace

bool StatisticsUtil::Compare(int a, int b, CompareType type) {
    if (type == CompareType::Equal) return a == b;
    if (type == CompareType::Mod) return b == 0 ? a == 0 : a % b == 0;
    return CompareOrder(a, b, type);
}

bool StatisticsUtil::Compare(float a, float b, CompareType type, float increase) {
    if (type == CompareType::Equal) return std::abs(a - b) <= 1e-5f;
    if (type == CompareType::Mod) return b != 0 && std::floor(a / b) != std::floor((a - increase) / b);
    return CompareOrder(a, b, type);
}

bool StatisticsUtil::Query(const StatisticQuery& query) {
    const StatisticsManager* statistics = StatisticsManager::Instance();
    return Compare(statistics ? statistics->Query(query.quest, query.queryType) : 0, query.result, query.compare);
}

}  // namespace Vantorel
