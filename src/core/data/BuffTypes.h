// Enumerations for buffs: the event that triggers a buff, the tags of a buff, and where players get it.
#pragma once

#include "core/GameTypes.h"

namespace Vantorel {

enum class TriggerType : int32_t {
    None = 0,
    Once = 1,  ///< no event: the buff changes modifiers, such as attack, as long as the player has it
    Hit = 2,
    HitDamage = 3,  ///< only for buffs that change the damage of hits (`HitDamageBuffInst`)
    HitCombo = 4,
    BrickKill = 5,
    RoundEnd = 6,
    EnergyFull = 7,
    StartAccelerat = 8,
    StartShooting = 9,
    StartNiceCombo = 10,
    CollectProp = 11,
    SkillOrElement = 12,
    AddBall = 13,  ///< only for buffs that add balls to a volley (`AddBallBuffInst`)
    BrickKillOrCollectProp = 14,
    OnSelectBuff = 15,
    OnEvolution = 16,
    OnCrit = 17,
    OnShieldBroken = 18,
    BeforeSkillPlay = 19,
    OnBrickHealing = 20,
    End = 21,
};
ENUM_NAMES(TriggerType, None, Once, Hit, HitDamage, HitCombo, BrickKill, RoundEnd, EnergyFull, StartAccelerat, StartShooting, StartNiceCombo,
           CollectProp, SkillOrElement, AddBall, BrickKillOrCollectProp, OnSelectBuff, OnEvolution, OnCrit, OnShieldBroken, BeforeSkillPlay,
           OnBrickHealing, End)

/// Tags of a buff. The first ten, from `Normal` to `Split`, are main tags: all buffs with the same main tag form a series.
enum class Classify : int32_t {
    None = 0,
    Normal = 1,
    Element = 2,
    Skill = 4,
    Thunder = 8,
    Fire = 16,
    Ice = 32,
    Wind = 64,
    Bomb = 128,
    Laser = 256,
    Split = 512,
    TagCombo = 32768,
    TagKill = 65536,
    TagSkill = 131072,
    TagElement = 262144,
    TagCrit = 524288,
    TagDoor = 1048576,
    TagCharacter = 2097152,
    TagBall = 4194304,
    TagWeather = 8388608,
    TagDamage = 16777216,
    TagRange = 33554432,
    TagChain = 67108864,
};
ENUM_NAMES(Classify, None, Normal, Element, Skill, Thunder, Fire, Ice, Wind, Bomb, Laser, Split, TagCombo, TagKill, TagSkill, TagElement, TagCrit,
           TagDoor, TagCharacter, TagBall, TagWeather, TagDamage, TagRange, TagChain)
ENUM_FLAGS(Classify)

enum class OwnerGroup : int32_t {
    None = 0,
    LevelChoose = 1,
    LevelEndless = 2,
    Equipment = 4,
    LevelEntryBuff = 8,
    LevelEntryDebuff = 16,
};
ENUM_NAMES(OwnerGroup, None, LevelChoose, LevelEndless, Equipment, LevelEntryBuff, LevelEntryDebuff)
ENUM_FLAGS(OwnerGroup)

}  // namespace Vantorel
