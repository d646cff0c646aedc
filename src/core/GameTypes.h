// Enumerations that several parts of the game share. Player records and content files contain the names and numbers of their enumerators: never
// rename or renumber one.
#pragma once

#include <cstdint>

#include "engine/base/Enum.h"

namespace Vantorel {

// --- Combat ---

enum class ElementType : int32_t { None = 0, Fire = 1, Ice = 2, Wind = 3, Thunder = 4, End = 5 };
ENUM_NAMES(ElementType, None, Fire, Ice, Wind, Thunder, End)

enum class DebuffType : int32_t { None = 0, Firing = 1, Freezing = 2 };
ENUM_NAMES(DebuffType, None, Firing, Freezing)

/// Flags that tell what caused the damage of a hit, and which elements took part. A hit can have several: test for flags, don't compare values.
enum class DamageType : int32_t {
    None = 0,
    BallHit = 1,
    StarHit = 2,
    RealDamage = 16384,
    Bomb = 4,
    Laser = 8,
    Split = 4096,
    Hit = BallHit | StarHit,
    Skill = Bomb | Laser | Split,
    FireDot = 16,
    ThunderHit = 32,
    WindFlow = 64,
    IceBroken = 128,
    ElementOnly = FireDot | ThunderHit | WindFlow | IceBroken,
    Fire = 32768,  ///< the ball or skill that hit the brick has the element fire
    Thunder = 65536,
    Wind = 131072,
    Ice = 262144,
    Element = Fire | Thunder | Wind | Ice,
    WindOnFire = 512,
    WindOnIce = 1024,
    Melt = 2048,
    ThunderOnFire = 8192,
    ThunderOnIce = 256,
    ElementReflact = ThunderOnIce | WindOnFire | WindOnIce | Melt | ThunderOnFire,
    HaveWind = WindFlow | WindOnFire | WindOnIce | Wind,
    HaveIce = IceBroken | WindOnIce | Melt | Ice,
    HaveFire = FireDot | WindOnFire | Melt | Fire,
    HaveThunder = ThunderHit | ThunderOnIce | ThunderOnFire | Thunder,
    ElementAll = ElementOnly | ElementReflact | Element,
    IsHit = BallHit | StarHit,
    IsWind = WindFlow | Wind,  ///< flags of hits whose damage number has the colour of wind
    IsFire = FireDot | WindOnFire | Fire,
    IsIce = IceBroken | WindOnIce | Melt | Ice,
    IsThunder = ThunderHit | ThunderOnIce | ThunderOnFire | Thunder,
    All = 507903,  ///< every flag but `RealDamage`, which marks hits that armour does not stop
};
ENUM_NAMES(DamageType, None, BallHit, StarHit, RealDamage, Bomb, Laser, Split, Hit, Skill, FireDot, ThunderHit, WindFlow, IceBroken, ElementOnly,
           Fire, Thunder, Wind, Ice, Element, WindOnFire, WindOnIce, Melt, ThunderOnFire, ThunderOnIce, ElementReflact, HaveWind, HaveIce, HaveFire,
           HaveThunder, ElementAll, IsHit, IsWind, IsFire, IsIce, IsThunder, All)
ENUM_FLAGS(DamageType)
static_assert(static_cast<int>(DamageType::ElementAll) == 503792 && static_cast<int>(DamageType::HaveThunder) == 74016);

/// Skills of balls. `DrillSkill` marks a star ball, which flies through bricks. Plain balls can have the skills from `Start` to below `End`.
enum class SkillType : int32_t { NoneSkill = 0, DrillSkill = 1, Start = 2, BombSkill = 2, LaserSkill = 3, SplitSkill = 5, End = 6 };
ENUM_NAMES(SkillType, NoneSkill, DrillSkill, BombSkill, LaserSkill, SplitSkill, End)

enum class Rarity : int32_t { Normal = 0, Rare = 1, Epic = 2, Legend = 3, LegendPlus = 4 };
ENUM_NAMES(Rarity, Normal, Rare, Epic, Legend, LegendPlus)

// --- Battle ---

enum class StateName : int32_t {
    Idle = 0,
    Aiming,
    Cancel,
    Shooting,
    DebuffSettlement,
    MoveSettlement,
    ClockSettlement,
    StarSettlement,
    BossAction,
    VirusSummonState,
    SurpriseBrickCreateState,
    EnterState,
    End,
};
ENUM_NAMES(StateName, Idle, Aiming, Cancel, Shooting, DebuffSettlement, MoveSettlement, ClockSettlement, StarSettlement, BossAction, VirusSummonState,
           SurpriseBrickCreateState, EnterState, End)

/// Why a battle has ended or was interrupted, for analytics.
enum class GameState : int32_t { Victory = 0, Fail, Revive, Pause, Restart, Back };
ENUM_NAMES(GameState, Victory, Fail, Revive, Pause, Restart, Back)

/// `NormalMode`: the battle plays the selected level. `EndlessMode`: it plays endless rows of bricks that are generated from tables. Don't confuse
/// `EndlessMode` with `LevelType::Endless`, which is a type of level in the normal mode.
enum class GameMode : int32_t { NormalMode = 0, EndlessMode = 1 };
ENUM_NAMES(GameMode, NormalMode, EndlessMode)

/// Power-ups that cost coins. `Evolution`, the character's transformation, needs full energy instead. `DoubleBall` can't be used.
enum class PropsType : int32_t { None = 0, Star, DoubleBall, Evolution, FinalSkill, End };
ENUM_NAMES(PropsType, None, Star, DoubleBall, Evolution, FinalSkill, End)

/// Power-ups that cost an item from the player's bag, or diamonds if he has no such item.
enum class PropTypeNew : int32_t { None = 0, SightingLine, LegendBuffs, ClearBricks, GetProp, End };
ENUM_NAMES(PropTypeNew, None, SightingLine, LegendBuffs, ClearBricks, GetProp, End)

// clang-format off
/// The kinds of bricks. Content and saves rely on their numbers: add a new kind right before `End`.
enum class BrickType : int32_t {
    None = 0, SimpleBrick, AddBallBrick, SurpriseBrick, SlimeBrick, ClockBrick, AroundBreakBrick, StarBrick, DialBrick,
    DialDoubleBrick, ClockBossBrick, VirusBrick, PowerBrick, CircuitBoardBossBrick, ValveBrick, AddAbilityBrick, VictoryBrick,
    WallBrick, AddBombBrick, AddLaserBrick, AddSplitBrick, HighHpBrick, BonusBrick, EliteBrick, BonusSlimeBrick, TreeBossBrick,
    DishuBossBrick, DishuBrick, CactusBossBrick, PumpkinBossBrick, CactusBrick, NinjaBrick, PotionBrick, LaserBrick, JumpBrick,
    BatBrick, UndeadBrick, TombBrick, VexarBossBrick, LaserBossBrick, SpiderBossBrick, BrainBossBrick, End,
};
// clang-format on
ENUM_NAMES(BrickType, None, SimpleBrick, AddBallBrick, SurpriseBrick, SlimeBrick, ClockBrick, AroundBreakBrick, StarBrick, DialBrick, DialDoubleBrick,
           ClockBossBrick, VirusBrick, PowerBrick, CircuitBoardBossBrick, ValveBrick, AddAbilityBrick, VictoryBrick, WallBrick, AddBombBrick,
           AddLaserBrick, AddSplitBrick, HighHpBrick, BonusBrick, EliteBrick, BonusSlimeBrick, TreeBossBrick, DishuBossBrick, DishuBrick,
           CactusBossBrick, PumpkinBossBrick, CactusBrick, NinjaBrick, PotionBrick, LaserBrick, JumpBrick, BatBrick, UndeadBrick, TombBrick,
           VexarBossBrick, LaserBossBrick, SpiderBossBrick, BrainBossBrick, End)
static_assert(static_cast<int>(BrickType::BrainBossBrick) == 41);

/// How an `AddAbilityBrick` (a gate on the field) changes the number of balls that fly through it. `Rand...`: one of these changes, picked at random.
enum class BallChangeType : int32_t {
    None = 0,
    Add = 1,
    Minus = 2,
    Multiply = 3,
    Divide = 4,
    RandAddOrMul = 10,
    RandMinusOrDiv = 11,
    RandAll = 12,
    End = 13,
};
ENUM_NAMES(BallChangeType, None, Add, Minus, Multiply, Divide, RandAddOrMul, RandMinusOrDiv, RandAll, End)

enum class EffectQuality : int32_t { Low = 0, Middle = 1, High = 2 };
ENUM_NAMES(EffectQuality, Low, Middle, High)

// --- Levels, items, features ---

enum class LevelType : int32_t { MainLine = 101, Bonus = 201, Challenge = 301, Endless = 401 };
ENUM_NAMES(LevelType, MainLine, Bonus, Challenge, Endless)

enum class ItemType : int32_t {
    Coin = 500001,
    Diamond = 500002,
    Vitality = 500003,
    PropSightingLine = 500101,
    PropLegendBuffs = 500102,
    PropClearBricks = 500103,
    PropGetProp = 500104,
    NormalEgg = 500201,
    RareEgg = 500202,
    SkillUpgrade = 500301,
    Ad = 500501,  ///< only used as a price: the player has to watch an advert
    AdFree = 500601,
    SevenDayPoint = 500701,
    DefaultSkin = 600001,
    NewSkin = 600002,
    CharacterSkillFire = 700001,
    CharacterSkillIce = 700002,
    CharacterSkillThunder = 700003,
    CharacterSkillWind = 700004,
};
ENUM_NAMES(ItemType, Coin, Diamond, Vitality, PropSightingLine, PropLegendBuffs, PropClearBricks, PropGetProp, NormalEgg, RareEgg, SkillUpgrade, Ad,
           AdFree, SevenDayPoint, DefaultSkin, NewSkin, CharacterSkillFire, CharacterSkillIce, CharacterSkillThunder, CharacterSkillWind)

// clang-format off
/// Features of the game that the player unlocks by making progress.
enum class ExternalSystem : int32_t {
    None = 0,
    CharacerSkill = 1001, Chip = 1002, Board = 1003, Skin = 1004,
    SightingLine = 2001, LegendBuffs = 2002, ClearBricks = 2003, GetProp = 2004, CharacterSkillUse = 2005,
    Shop = 3001, Role = 3002, Mode = 3003, Achievement = 3004,
    MainLineMode = 4001, EndlessMode = 4002, BonusMode = 4003, ChallengeMode = 4004,
    SevenDayTask = 5001, DailyTask = 5002, SevenDaySignIn = 5003, DailySignIn = 5004, PiggyBank = 5005, AfkGain = 5006,
    FirstPackage = 5007,
};
ENUM_NAMES(ExternalSystem, None, CharacerSkill, Chip, Board, Skin, SightingLine, LegendBuffs, ClearBricks, GetProp,
           CharacterSkillUse, Shop, Role, Mode, Achievement, MainLineMode, EndlessMode, BonusMode, ChallengeMode, SevenDayTask,
           DailyTask, SevenDaySignIn, DailySignIn, PiggyBank, AfkGain, FirstPackage)

/// Slots in which goods are offered, most of them in the shop. The value divided by 100 is the slot's `ShopItem::MainType`, except for stamina and
/// circuit upgrades, which have none.
enum class DisplayAreaType : int32_t {
    None = 0,
    DaliyShop1 = 101, DaliyShop2, DaliyShop3, DaliyShop4, DaliyShop5, DaliyShop6,
    NormalEgg = 201, RareEgg = 202,
    BuyCoin1 = 401, BuyCoin2, BuyCoin3, BuyCoin4, BuyCoin5, BuyCoin6,
    NormalEggByAd = 901, RareEggByAd = 902,
    BuyVitality = 1001, BuyVitalityByAd = 1002,
    CircuitUpgradeAd = 1101,
};
// clang-format on
ENUM_NAMES(DisplayAreaType, None, DaliyShop1, DaliyShop2, DaliyShop3, DaliyShop4, DaliyShop5, DaliyShop6, NormalEgg, RareEgg, BuyCoin1, BuyCoin2,
           BuyCoin3, BuyCoin4, BuyCoin5, BuyCoin6, NormalEggByAd, RareEggByAd, BuyVitality, BuyVitalityByAd, CircuitUpgradeAd)

/// The two series of upgrades that the player can buy for the character.
enum class UpgrageType : int32_t { Normal = 1, Rare = 2 };
ENUM_NAMES(UpgrageType, Normal, Rare)

enum class BaseAbility : int32_t { None = 0, Atk, Hp, Rate, Crit, Energy, InitBall, SkillDamage };
ENUM_NAMES(BaseAbility, None, Atk, Hp, Rate, Crit, Energy, InitBall, SkillDamage)

enum class TaskType : int32_t { None = 0, Achievement = 1001, Daily = 2001, Weekly = 3001, SevenDay = 4001, FirstPackage = 5001 };
ENUM_NAMES(TaskType, None, Achievement, Daily, Weekly, SevenDay, FirstPackage)

/// A period for which event counters keep values, see RecordData.h. `All` stands for all six periods.
enum class RecTime : int32_t { Global = 0, Monthly, Weekly, Daily, Level, Round, All };
ENUM_NAMES(RecTime, Global, Monthly, Weekly, Daily, Level, Round, All)
/// The values that an event counter keeps for each kind of period, such as days. `Sum`: the sum in the running period. `Max`: the greatest single
/// value or sum of a whole period so far. `Min`: the smallest one. Only `Sum` restarts with each period.
enum class RecVal : int32_t { Sum = 0, Min, Max };
ENUM_NAMES(RecVal, Sum, Min, Max)

/// The character's skills. Each skill has the same number as its element in `ElementType`.
enum class CharacterSkill : int32_t { None = 0, ElementFire, ElementIce, ElementWind, ElementThunder, End };
ENUM_NAMES(CharacterSkill, None, ElementFire, ElementIce, ElementWind, ElementThunder, End)

enum class CharacterSkin : int32_t { None = 0, Tovik, MaleDeath, FemaleDeath };
ENUM_NAMES(CharacterSkin, None, Tovik, MaleDeath, FemaleDeath)

/// The kind of a level. Panels show `boss`, `bonus` and `locked` in a way of their own, and all others like `normal`. Only `bonus` also changes the
/// rules: the player wins by surviving all rounds.
enum class LevelState : int32_t { normal = 0, store, boss, elite, locked, bonus };
ENUM_NAMES(LevelState, normal, store, boss, elite, locked, bonus)

/// Shape of a wall brick.
enum class BrickShape : int32_t { None = 0, Square, Circle, Triangle };
ENUM_NAMES(BrickShape, None, Square, Circle, Triangle)

/// Not used: the side on which a brick was hit.
enum class HitDir : int32_t { None = 0, Left = 1, Right = 2, Up = 4, Down = 8, Side = 3, All = 15 };
ENUM_NAMES(HitDir, None, Left, Right, Up, Down, Side, All)
ENUM_FLAGS(HitDir)

// --- Screens ---

enum class TabType : int32_t { Home = 0, Shop, Skin, Fuben, Event };
ENUM_NAMES(TabType, Home, Shop, Skin, Fuben, Event)

enum class SkinTabType : int32_t { Skin = 0, Chip, Circuit };
ENUM_NAMES(SkinTabType, Skin, Chip, Circuit)

}  // namespace Vantorel

namespace cfg::Item {
using Vantorel::DisplayAreaType, Vantorel::ItemType;
}
namespace cfg::Level {
using Vantorel::LevelType;
}
namespace cfg::External {
using Vantorel::ExternalSystem;
}
namespace cfg::Buff {
using Vantorel::ItemType, Vantorel::BaseAbility, Vantorel::Rarity, Vantorel::UpgrageType;
}
namespace cfg::Task {
using Vantorel::RecTime, Vantorel::RecVal, Vantorel::TaskType;
}
namespace Vantorel::Buff {
using Vantorel::Rarity;
}
