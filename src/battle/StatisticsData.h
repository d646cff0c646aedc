// Counters of what happens in a battle. `StatisticsManager` keeps several `StatisticsData`, for example one for the running round.
#pragma once

#include <array>
#include <map>

#include "core/GameTypes.h"
#include "engine/base/Fields.h"

namespace Vantorel {

enum class StatisticsType : int32_t {
    None = 0,
    Combo,
    Die,
    PropsUse,
    Damage,
    Kill,
    BrickTypeKill,
    DamageTypeKill,
    DamageByType,
    DamageByBrick,
    CollectProps,
    Destroy,
    Evolution,
    SkillOrElement,
    EnergyFull,
    StartAccelerat,
    StartNiceCombo,
};
ENUM_NAMES(StatisticsType, None, Combo, Die, PropsUse, Damage, Kill, BrickTypeKill, DamageTypeKill, DamageByType, DamageByBrick, CollectProps,
           Destroy, Evolution, SkillOrElement, EnergyFull, StartAccelerat, StartNiceCombo)

/// An event to count, and also the key to ask for its counter. Fields that a type doesn't use stay at their defaults.
struct StatisticableEvent {
    StatisticsType type = StatisticsType::None;
    DamageType damage = DamageType::None;
    BrickType brick = BrickType::None;
    PropTypeNew props = PropTypeNew::None;
    SkillType skill = SkillType::NoneSkill;
    ElementType element = ElementType::None;
    FIELDS(type, damage, brick, props, skill, element)
};

struct StatisticsData {
    struct Character {
        int energyFull = 0, startAcc = 0, niceCombo = 0, comboCnt = 0, dieCnt = 0, evolutionCnt = 0;
        std::array<int, static_cast<size_t>(PropTypeNew::End)> propsUseCnt{};

        bool UsedAnyProp() const;
        void Merge(const Character& other);
        void Add(const StatisticableEvent& input, float number);
        int Get(const StatisticableEvent& input) const;
    } character;

    struct Damage {
        float totalDamage = 0;
        std::map<DamageType, float> damageByType;  ///< sum of the damage by type; a key combines all flags of a hit
        std::map<BrickType, float> damageByBrick;

        void Merge(const Damage& other);
        void Add(const StatisticableEvent& input, float number);
        int Get(const StatisticableEvent& input) const;
    } damage;

    struct BrickKill {
        int totalCnt = 0, totalDestroyCnt = 0;
        int brickCnt = 0, propsCnt = 0;  ///< `brickCnt`: killed bricks; `propsCnt`: collected props
        std::array<int, static_cast<size_t>(BrickType::End)> killCnt{}, destroyCnt{};
        std::map<DamageType, int> damageKill;

        void Merge(const BrickKill& other);
        void Add(const StatisticableEvent& input);
        int Get(const StatisticableEvent& input) const;
    } brickKill;

    struct SkillOrElement {
        std::array<int, static_cast<size_t>(ElementType::End)> elementTriggerCnt{};
        std::array<int, static_cast<size_t>(SkillType::End)> skillTriggerCnt{};

        void Merge(const SkillOrElement& other);
        void Add(const StatisticableEvent& input);
        int Get(const StatisticableEvent& input) const;
    } action;

    void Merge(const StatisticsData& other);
    void Clear() { *this = StatisticsData(); }
    void Add(const StatisticableEvent& input, float number);
    int Get(const StatisticableEvent& input) const;
};

}  // namespace Vantorel
