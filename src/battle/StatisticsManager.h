// Counts what happens in a battle, and raises a signal for each event. Buffs, hints and levels listen to the signals, and conditions read the
// counters.
//
// The code that causes an event calls the `Trigger...` function for it. Listeners run inside of that call, and may trigger further events.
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
    /// Called when a battle starts, despite its name. Also calls `RoundEnd`.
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

    /// Returns how often the event has happened or, for damage and combo, the sum of the points. Use only the scopes `Round` and `Level`: the others
    /// stay at 0. `Level` doesn't include the running round.
    int Query(const StatisticableEvent& input, QueryType scope) const;
    /// Returns how often the event has happened in this level or, for damage and combo, the sum of the points. Includes the running round.
    int CountOfBattle(const StatisticableEvent& input) const { return Query(input, QueryType::Level) + Query(input, QueryType::Round); }
    /// Called when a battle is continued: counts `input` again `count` times for this level, without telling the listeners. Not for damage and combo,
    /// whose counters add up points.
    void Restore(const StatisticableEvent& input, int count);
    const StatisticsData& CurrentLevel() const { return currentLevel; }
    const StatisticsData& CurrentRound() const { return currentRound; }

    engine::Signal<const StatisticableEvent&> OnStatisticsEventEnd;
    engine::Signal<HitContext&> OnComboAdd, OnDamageCrit, OnShieldBreak;
    engine::Signal<HitContext&, float> OnDamage;
    engine::Signal<HitContext&, bool> OnBrickKill;
    engine::Signal<BrickType> OnBrickDestroy;
    engine::Signal<BaseBrick&> OnCollectProps;
    engine::Signal<> OnRoundEnd;  ///< raised before the round's counters are added to the level's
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
    Mod = 8,  ///< true if the counter is a multiple of the threshold; for `float`: if it has just reached or passed such a multiple
    True = 15,
};
ENUM_NAMES(CompareType, False, Equal, Greater, GreaterOrEqual, Less, LessOrEqual, NotEqual, Mod, True)

/// A condition that designers write: compares a battle counter with the number `result`.
struct StatisticQuery {
    StatisticsManager::QueryType queryType = StatisticsManager::QueryType::Global;
    StatisticableEvent quest;
    CompareType compare = CompareType::False;
    int result = 0;
    FIELDS(queryType, quest, compare, result)
};

struct StatisticsUtil {
    static bool Compare(int a, int b, CompareType type);
    /// Compares `a` with `b`. `increase`: by how much `a` has just grown. Only `Mod` needs it, to notice that `a` has passed a multiple of `b`.
    static bool Compare(float a, float b, CompareType type, float increase);
    static bool Query(const StatisticQuery& query);
};

}  // namespace Vantorel
