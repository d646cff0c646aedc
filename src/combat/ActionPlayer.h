// What a buff does when it fires: new balls, a skill, an element, a weather, healing, damage.
#pragma once

#include "combat/Conditions.h"
#include "core/HitContext.h"

namespace Vantorel {

struct ActionPlayer {
    enum class Type : int32_t {
        None = 0,
        GenerateBall = 1,
        CloneBall = 2,
        PlaySkill = 3,
        PlayWeather = 4,
        BallEvolution = 8,
        GenerateStar = 9,
        GenerateDoor = 10,
        AddBuff = 11,
        AddHp = 12,
        AddEnergy = 13,
        BreakShield = 14,
        SetDamage = 15,
        AddBall = 16,
        End = 17,
    };

    /// What the live hit puts in the place of authored values; later ones win.
    struct ActionArgSetting {
        bool randomElement = false, globalElement = false, brickElement = false, ballElement = false;
        bool ballDir = false, upDir = false;
        bool brickPos = false, ballPos = false, randomBrick = false;
        bool valFromSkill = false, valFromElement = false;  ///< the run's level of it
        SpecialData value;
        FIELDS(randomElement, globalElement, brickElement, ballElement, ballDir, upDir, brickPos, ballPos, randomBrick, valFromSkill, valFromElement,
               value)
    };

    struct ActionArgs {
        engine::Vector2 pos, dir;
        ElementType element = ElementType::None;
        SkillType skill = SkillType::NoneSkill;
        ElementType skillElement = ElementType::None;
        float value = 0;  ///< a count, level, amount or buff, by action
        float delay = 0;  ///< seconds before the action
        HitContext* hit = nullptr;
        engine::Ref<BaseBrick> brick;

        ActionArgs Override(const ActionArgSetting& setting, HitContext* hit) const;
        /// At the hit's brick or ball, if the setting says so.
        engine::Vector2 PlaceOf(const ActionArgSetting& setting, const HitContext& hit) const;
        FIELDS(pos, dir, element, skill, skillElement, value, delay)
    };

    static void play(ActionPlayer::Type type, const ActionArgs& args);
};
ENUM_NAMES(ActionPlayer::Type, None, GenerateBall, CloneBall, PlaySkill, PlayWeather, BallEvolution, GenerateStar, GenerateDoor, AddBuff, AddHp,
           AddEnergy, BreakShield, SetDamage, AddBall, End)

}  // namespace Vantorel
