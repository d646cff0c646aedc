// Plays the action of a buff, such as new balls, a skill, an element, a weather, healing or damage.
#pragma once

#include "battle/combat/Conditions.h"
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

    /// Says which arguments of an action (`ActionArgs`) are replaced when it is played, mostly by values of the hit that has caused it. If several
    /// settings replace the same argument, `ActionArgs::Override` decides which one wins.
    struct ActionArgSetting {
        bool randomElement = false, globalElement = false, brickElement = false, ballElement = false;
        bool ballDir = false, upDir = false;
        bool brickPos = false, ballPos = false, randomBrick = false;
        /// `valFromSkill`: sets `ActionArgs::value` to the present level of the skill in `ActionArgs::skill`. `valFromElement`: sets it to the level
        /// of the element in `ActionArgs::element`. The player's buffs raise these levels.
        bool valFromSkill = false, valFromElement = false;
        SpecialData value;
        FIELDS(randomElement, globalElement, brickElement, ballElement, ballDir, upDir, brickPos, ballPos, randomBrick, valFromSkill, valFromElement,
               value)
    };

    struct ActionArgs {
        engine::Vector2 pos, dir;
        ElementType element = ElementType::None;
        SkillType skill = SkillType::NoneSkill;
        ElementType skillElement = ElementType::None;
        float value = 0;  ///< depends on the action: a count, a level, an amount or the id of a buff
        float delay = 0;  ///< seconds before the action
        HitContext* hit = nullptr;
        engine::Ref<BaseBrick> brick;

        /// Returns a copy of the arguments for an action that `hit` has caused: the hit brick becomes the target, and what `setting` asks for is
        /// replaced. `hit` may be null. The copy keeps this pointer.
        ActionArgs Override(const ActionArgSetting& setting, HitContext* hit) const;
        /// Returns the position of the hit's ball or brick if `setting` asks for it; else `pos`.
        engine::Vector2 PlaceOf(const ActionArgSetting& setting, const HitContext& hit) const;
        FIELDS(pos, dir, element, skill, skillElement, value, delay)
    };

    static void play(ActionPlayer::Type type, const ActionArgs& args);
};
ENUM_NAMES(ActionPlayer::Type, None, GenerateBall, CloneBall, PlaySkill, PlayWeather, BallEvolution, GenerateStar, GenerateDoor, AddBuff, AddHp,
           AddEnergy, BreakShield, SetDamage, AddBall, End)

}  // namespace Vantorel
