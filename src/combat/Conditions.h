// Conditions and factors of buffs: small records that read one number from the hit, the field or the battle.
#pragma once

#include "battle/StatisticsManager.h"
#include "core/data/DamageRules.h"

namespace Vantorel {

struct SpecialData {
    // clang-format off
    enum class Type : int32_t {
        None = 0,
        SelfCombo, SelfKill, SelfHitWall, SelfID,      ///< of the ball, in this shot
        RoundCombo, RoundKill,
        FireCnt, FireLayer, IceCnt,                    ///< bricks that burn, layers of the hit one, bricks that are frozen
        IceLayer,                                      ///< 2 when it is extremely cold
        DistanceFromCharacter,                         ///< the brick's row
        AroundBrickCnt, CharacterEnergy,
        FlyTime,                                       ///< real seconds since the shot began
        AccelerateLevel, BrickHp, BrickMaxHp, BallCnt, IsBoss, Zero,
        IsEvolution,                                   ///< 1 while the character is not evolved
        IsInDanger,
        IsNormal,                                      ///< the same as `IsBoss`
        HitWallRecent, End,
    };
    // clang-format on
    SpecialData::Type type = SpecialData::Type::None;
    float addFix = 0, mulFix = 0, min = 0, max = 0;

    /// Returns the number after the correction: (raw + `addFix`) * `mulFix`, from `min` to `max`. 1 without a type.
    float Get(const HitContext* hit) const;
    /// Returns the number itself; 0 if the hit, its ball or its brick is missing.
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
