// Counts what happens in a battle and announces it: buffs, hints and levels listen to its signals, conditions ask for its counters.
//
// Whoever causes an event calls the `Trigger...` function for it. Listeners run inside of that call and may trigger further events.
#pragma once

#include <vector>

#include "archive/RecordData.h"
#include "battle/StatisticsData.h"
#include "core/HitContext.h"
#include "core/Singleton.h"
#include "engine/base/Signal.h"

namespace Vantorel {

class BaseBrick;
struct BuffData;

class StatisticsManager : public PersistentSingleton<StatisticsManager> {
public:
    enum class QueryType : int32_t { Global = 0, Level, Round, Daily, Weekly, Monthly };

    /// Called when a battle starts: clears the counters of the level and of the round.
    void Init();
    void RoundEnd();
    void LevelEnd();

    void TriggerStatisticsEvent(const StatisticableEvent& input, float number);
    void TriggerComboAdd(HitContext& hit);
    void TriggerDamageEvent(HitContext& hit, float damage);
    void TriggerKillBrickEvent(BaseBrick& brick, HitContext& hit, bool addCount);
    void TriggerDestroyBrickEvent(BrickType type);
    void TriggerCollectPropsEvent(BaseBrick& brick);
    void TriggerCharacterEvolution(ElementType type);
    void TriggerUseProps(PropTypeNew type);
    void TriggerSkill(HitContext* hit, SkillType skill, bool first);
    void TriggerElement(HitContext* hit, ElementType element, bool first);
    void TriggerAccelerat();
    void TriggerNiceCombo(int level);
    void TriggerEnergyFull();
    void TriggerSelectBuff(const BuffData& buff);
    void TriggerDamageCrit(HitContext& hit);
    void TriggerShieldBreak(HitContext& hit);

    /// Returns a counter. The running round's counts are added to the level's only when the round ends.
    int Query(const StatisticableEvent& input, QueryType scope) const;
    /// Returns the count of the level, with the running round.
    int CountOfBattle(const StatisticableEvent& input) const { return Query(input, QueryType::Level) + Query(input, QueryType::Round); }
    /// Restores a counter of a battle that is continued, without raising any signal.
    void Restore(const StatisticableEvent& input, int count);
    const StatisticsData& CurrentLevel() const { return currentLevel; }
    const StatisticsData& CurrentRound() const { return currentRound; }

    engine::Signal<const StatisticableEvent&> OnStatisticsEventEnd;
    engine::Signal<HitContext&> OnComboAdd, OnDamageCrit, OnShieldBreak;
    engine::Signal<HitContext&, float> OnDamage;
    engine::Signal<HitContext&, bool> OnBrickKill;
    engine::Signal<BrickType> OnBrickDestroy;
    engine::Signal<BaseBrick&> OnCollectProps;
    engine::Signal<> OnRoundEnd;            ///< the counters of the round are not added to the level yet
    engine::Signal<> OnRoundEndAfterMerge;
    engine::Signal<> OnLevelEnd, OnAccelerat, OnEnergyFull;
    engine::Signal<CharacterSkill> OnEvolution;
    engine::Signal<PropTypeNew> OnUseProps;
    engine::Signal<HitContext*, SkillType, bool> OnSkill;
    engine::Signal<HitContext*, ElementType, bool> OnElement;
    engine::Signal<int> OnNiceCombo;
    engine::Signal<const BuffData&> OnSelectBuff;

private:
    StatisticsData global, currentLevel, currentRound;
};
ENUM_NAMES(StatisticsManager::QueryType, Global, Level, Round, Daily, Weekly, Monthly)

enum class CompareType : int32_t {
    False = 0,
    Equal = 1,
    Greater = 2,
    GreaterOrEqual = 3,
    Less = 4,
    LessOrEqual = 5,
    NotEqual = 6,
    Mod = 8,  ///< the counter is a multiple of the threshold; for floating-point numbers: its last increase has passed one
    True = 15,
};
ENUM_NAMES(CompareType, False, Equal, Greater, GreaterOrEqual, Less, LessOrEqual, NotEqual, Mod, True)

/// A condition on a counter, written by designers.
struct StatisticQuery {
    StatisticsManager::QueryType queryType = StatisticsManager::QueryType::Global;
    StatisticableEvent quest;
    CompareType compare = CompareType::False;
    int result = 0;
    FIELDS(queryType, quest, compare, result)
};

struct StatisticsUtil {
    static bool Compare(int a, int b, CompareType type);
    /// `increase`: by how much `a` has just grown; only `Mod` needs it.
    static bool Compare(float a, float b, CompareType type, float increase);
    static bool Query(const StatisticQuery& query);
    /// Whether all conditions are true, or any if `isOr`. False for an empty list.
    static bool Query(const std::vector<StatisticQuery>& queries, bool isOr);
};

}  // namespace Vantorel
