#include "battle/StatisticsData.h"

#include <algorithm>

#include "core/data/BrickConfig.h"
#include "core/data/DataManager.h"

namespace Vantorel {

namespace {

template <class T, size_t N>
void AddAll(std::array<T, N>& to, const std::array<T, N>& from) {
    for (size_t i = 0; i < N; ++i) to[i] += from[i];
}
template <class K, class V>
void AddAll(std::map<K, V>& to, const std::map<K, V>& from) {
    for (const auto& [key, value] : from) to[key] += value;
}
template <class K, class V>
V ValueOf(const std::map<K, V>& map, K key) {
    auto found = map.find(key);
    return found == map.end() ? V() : found->second;
}
/// Returns the counter for this enumerator; null if it is outside of the list.
template <class Counters, class E>
auto* CounterOf(Counters& counters, E kind) {
    size_t place = static_cast<size_t>(kind);
    return place < counters.size() ? &counters[place] : nullptr;
}
template <class Counters, class E>
int CountOf(const Counters& counters, E kind) {
    const int* counter = CounterOf(counters, kind);
    return counter ? *counter : 0;
}

}  // namespace

// --- Character ---

bool StatisticsData::Character::UsedAnyProp() const {
    return std::any_of(propsUseCnt.begin() + 1, propsUseCnt.end(), [](int count) { return count > 0; });
}

void StatisticsData::Character::Merge(const Character& other) {
    energyFull += other.energyFull;
    startAcc += other.startAcc;
    niceCombo += other.niceCombo;
    comboCnt += other.comboCnt;
    dieCnt += other.dieCnt;
    evolutionCnt += other.evolutionCnt;
    AddAll(propsUseCnt, other.propsUseCnt);
}

void StatisticsData::Character::Add(const StatisticableEvent& input, float number) {
    switch (input.type) {
        case StatisticsType::Combo: comboCnt += static_cast<int>(number); break;
        case StatisticsType::Die: ++dieCnt; break;
        case StatisticsType::PropsUse:
            if (int* counter = CounterOf(propsUseCnt, input.props)) ++*counter;
            break;
        case StatisticsType::Evolution: ++evolutionCnt; break;
        case StatisticsType::EnergyFull: ++energyFull; break;
        case StatisticsType::StartAccelerat: ++startAcc; break;
        case StatisticsType::StartNiceCombo: ++niceCombo; break;
        default: break;
    }
}

int StatisticsData::Character::Get(const StatisticableEvent& input) const {
    switch (input.type) {
        case StatisticsType::Combo: return comboCnt;
        case StatisticsType::Die: return dieCnt;
        case StatisticsType::PropsUse: return CountOf(propsUseCnt, input.props);
        case StatisticsType::Evolution: return evolutionCnt;
        case StatisticsType::EnergyFull: return energyFull;
        case StatisticsType::StartAccelerat: return startAcc;
        case StatisticsType::StartNiceCombo: return niceCombo;
        default: return 0;
    }
}

// --- Damage ---

void StatisticsData::Damage::Merge(const Damage& other) {
    totalDamage += other.totalDamage;
    AddAll(damageByType, other.damageByType);
    AddAll(damageByBrick, other.damageByBrick);
}

void StatisticsData::Damage::Add(const StatisticableEvent& input, float number) {
    totalDamage += number;
    damageByType[input.damage] += number;
    damageByBrick[input.brick] += number;
}

int StatisticsData::Damage::Get(const StatisticableEvent& input) const {
    switch (input.type) {
        case StatisticsType::Damage: return engine::ToInt(totalDamage);
        case StatisticsType::DamageByType: return engine::ToInt(ValueOf(damageByType, input.damage));
        case StatisticsType::DamageByBrick: return engine::ToInt(ValueOf(damageByBrick, input.brick));
        default: return 0;
    }
}

// --- Bricks ---

void StatisticsData::BrickKill::Merge(const BrickKill& other) {
    totalCnt += other.totalCnt;
    totalDestroyCnt += other.totalDestroyCnt;
    brickCnt += other.brickCnt;
    propsCnt += other.propsCnt;
    AddAll(killCnt, other.killCnt);
    AddAll(destroyCnt, other.destroyCnt);
    AddAll(damageKill, other.damageKill);
}

void StatisticsData::BrickKill::Add(const StatisticableEvent& input) {
    if (input.brick <= BrickType::None || input.brick >= BrickType::End) return;
    size_t kind = static_cast<size_t>(input.brick);
    if (input.type == StatisticsType::Destroy) {
        ++totalDestroyCnt;
        ++destroyCnt[kind];
        return;
    }
    ++totalCnt;
    ++killCnt[kind];
    if (DataManager::brickTable().GetConfig(input.brick)->isProp) {
        ++propsCnt;
    } else {
        ++brickCnt;
        ++damageKill[input.damage];
    }
}

int StatisticsData::BrickKill::Get(const StatisticableEvent& input) const {
    switch (input.type) {
        case StatisticsType::Kill: return brickCnt;
        case StatisticsType::BrickTypeKill: return CountOf(killCnt, input.brick);
        case StatisticsType::DamageTypeKill: return ValueOf(damageKill, input.damage);
        case StatisticsType::CollectProps: return propsCnt;
        case StatisticsType::Destroy: return CountOf(destroyCnt, input.brick);
        default: return 0;
    }
}

// --- Skills and elements ---

void StatisticsData::SkillOrElement::Merge(const SkillOrElement& other) {
    AddAll(elementTriggerCnt, other.elementTriggerCnt);
    AddAll(skillTriggerCnt, other.skillTriggerCnt);
}

void StatisticsData::SkillOrElement::Add(const StatisticableEvent& input) {
    // An event is either a skill or an element: the other field is 0, so entry 0 of each list counts the events of the other kind.
    if (int* counter = CounterOf(skillTriggerCnt, input.skill)) ++*counter;
    if (int* counter = CounterOf(elementTriggerCnt, input.element)) ++*counter;
}

int StatisticsData::SkillOrElement::Get(const StatisticableEvent& input) const {
    if (input.skill != SkillType::NoneSkill) return CountOf(skillTriggerCnt, input.skill);
    return input.element != ElementType::None ? CountOf(elementTriggerCnt, input.element) : 0;
}

// --- All ---

void StatisticsData::Merge(const StatisticsData& other) {
    character.Merge(other.character);
    damage.Merge(other.damage);
    brickKill.Merge(other.brickKill);
    action.Merge(other.action);
}

void StatisticsData::Add(const StatisticableEvent& input, float number) {
    switch (input.type) {
        case StatisticsType::Damage:
        case StatisticsType::DamageByType:
        case StatisticsType::DamageByBrick: return damage.Add(input, number);
        case StatisticsType::Kill:
        case StatisticsType::BrickTypeKill:
        case StatisticsType::DamageTypeKill:
        case StatisticsType::CollectProps:
        case StatisticsType::Destroy: return brickKill.Add(input);
        case StatisticsType::SkillOrElement: return action.Add(input);
        default: return character.Add(input, number);
    }
}

int StatisticsData::Get(const StatisticableEvent& input) const {
    switch (input.type) {
        case StatisticsType::Damage:
        case StatisticsType::DamageByType:
        case StatisticsType::DamageByBrick: return damage.Get(input);
        case StatisticsType::Kill:
        case StatisticsType::BrickTypeKill:
        case StatisticsType::DamageTypeKill:
        case StatisticsType::CollectProps:
        case StatisticsType::Destroy: return brickKill.Get(input);
        case StatisticsType::SkillOrElement: return action.Get(input);
        default: return character.Get(input);
    }
}

}  // namespace Vantorel
