// Conditions that decide whether a buff acts. Most compare a number of the hit, the field or the battle with a threshold.
//
// `SpecialData` reads such a number, for example the ball's combo. Buffs also use it as a factor for their strength.
#pragma once

#include "battle/StatisticsManager.h"
#include "core/data/DamageRules.h"

namespace Vantorel {

struct SpecialData {
    // clang-format off
    /// The numbers of a hit, of the field or of the battle that conditions and buffs can use.
    enum class Type : int32_t {
        None = 0,
        SelfCombo, SelfKill, SelfHitWall, SelfID,      ///< combo, kills, wall hits and number (`ShootingData::id`) of the ball that hits
        RoundCombo, RoundKill,
        FireCnt, FireLayer, IceCnt,                    ///< number of burning bricks; level of burning of the hit brick; number of frozen bricks
        IceLayer,                                      ///< 0: the hit brick isn't frozen; 1: it is frozen; 2: it is extremely cold
        DistanceFromCharacter,                         ///< row of the hit brick, counted from the top: the larger, the nearer to the character
        AroundBrickCnt, CharacterEnergy,
        FlyTime,                                       ///< real seconds since the shot began
        AccelerateLevel, BrickHp, BrickMaxHp, BallCnt, IsBoss, Zero,
        IsEvolution,                                   ///< despite its name: 0 while the character is transformed, else 1
        IsInDanger,
        IsNormal,                                      ///< despite its name: the same as `IsBoss`
        HitWallRecent, End,
    };
    // clang-format on

    SpecialData::Type type = SpecialData::Type::None;  ///< the number that `Get` reads, such as the brick's hit points; `None`: `Get` returns 1
    float addFix = 0, mulFix = 0, min = 0, max = 0;

    /// Reads the number that `type` selects, and returns (number + `addFix`) * `mulFix`, clamped to `min` ... `max`. Returns 1 if `type` is `None`.
    float Get(const HitContext* hit) const;
    /// Returns the number that `type` selects, without the adjustments that `Get` makes. Returns 0 if the necessary hit, ball or brick is missing.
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
