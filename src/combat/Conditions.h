// Conditions and factors of buffs. Each reads one number (`SpecialData`) from the hit, the field or the battle.
#pragma once

#include "battle/StatisticsManager.h"
#include "core/data/DamageRules.h"

namespace Vantorel {

struct SpecialData {
    // clang-format off
    enum class Type : int32_t {
        None = 0,
        SelfCombo, SelfKill, SelfHitWall, SelfID,      ///< of the ball that hits: its combo, kills and wall hits in this shot, and `ShootingData::id`
        RoundCombo, RoundKill,
        FireCnt, FireLayer, IceCnt,                    ///< number of burning bricks; layers of fire on the hit brick; number of frozen bricks
        IceLayer,                                      ///< of the hit brick: 0: not frozen; 1: frozen; 2: extremely cold
        DistanceFromCharacter,                         ///< row of the hit brick, counted from the top: the larger, the nearer to the character
        AroundBrickCnt, CharacterEnergy,
        FlyTime,                                       ///< real seconds since the shot began
        AccelerateLevel, BrickHp, BrickMaxHp, BallCnt, IsBoss, Zero,
        IsEvolution,                                   ///< despite its name: 0 during an evolution of the character, else 1
        IsInDanger,
        IsNormal,                                      ///< despite its name: the same as `IsBoss`
        HitWallRecent, End,
    };
    // clang-format on
    SpecialData::Type type = SpecialData::Type::None;
    float addFix = 0, mulFix = 0, min = 0, max = 0;

    /// Returns the number that `type` names after a correction: (number + `addFix`) * `mulFix`, clamped to `min` ... `max`. Returns 1 if `type` is
    /// `None`.
    float Get(const HitContext* hit) const;
    /// Returns the number that `type` names, without the correction. Returns 0 if it needs a hit, ball or brick that is missing.
    float GetRaw(const HitContext* hit) const;
    FIELDS(type, addFix, mulFix, min, max)
};
ENUM_NAMES(SpecialData::Type, None, SelfCombo, SelfKill, SelfHitWall, SelfID, RoundCombo, RoundKill, FireCnt, FireLayer, IceCnt, IceLayer,
           DistanceFromCharacter, AroundBrickCnt, CharacterEnergy, FlyTime, AccelerateLevel, BrickHp, BrickMaxHp, BallCnt, IsBoss, Zero, IsEvolution,
           IsInDanger, IsNormal, HitWallRecent, End)

struct ConditionTrue : HitCondition {
    bool isTrue(const HitContext*) const override { return true; }
    FIELDS()
};

struct SpecialInfoCondition : HitCondition {
    SpecialData data;
    CompareType compare = CompareType::False;
    float result = 0;
    bool isTrue(const HitContext* hit) const override;
    FIELDS(data, compare, result)
};

struct GlobalQueryCondition : HitCondition {
    StatisticQuery query;
    bool isTrue(const HitContext*) const override { return StatisticsUtil::Query(query); }
    FIELDS(query)
};

}  // namespace Vantorel
