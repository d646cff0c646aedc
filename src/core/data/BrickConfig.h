// The designers' settings for each type of brick: sprites, effects, sounds, flashes, shields, and the values that only this type needs.
#pragma once

#include <algorithm>

#include "core/data/BallTable.h"
#include "core/data/DamageRules.h"
#include "core/data/EffectPair.h"
#include "core/data/Override.h"
#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"

namespace Vantorel {

using SpriteRef = engine::AssetRef<engine::Sprite>;
template <class T>
using ByLevel = OverrideLevelConfig<T>;
template <class T>
using ByBackground = OverrideLevelConfig<OverrideBackgroundConfig<T>>;

/// What a flash lights up: the whole brick, moving stripes, mostly the top, or a growing ring. The names are keywords of the shader "flash".
enum class BrickHitEffect : int32_t { _BRICKFLASH_ON = 0, _SLIMEFLASH_ON, _ENABLEDIRFLASH_ON, _SCALEFLASH_ON, End };
ENUM_NAMES(BrickHitEffect, _BRICKFLASH_ON, _SLIMEFLASH_ON, _ENABLEDIRFLASH_ON, _SCALEFLASH_ON, End)

/// Settings of a brick's flash, for example when it is hit. The caller keeps the state of the flash: a number that falls from 1 to 0.
struct HitFlashConfig {
    engine::Curve flashCurve;
    float flashSpeed = 0;  ///< a flash lasts 1 / `flashSpeed` seconds; 0: no flash
    engine::Color flashColor;
    ByLevel<BrickHitEffect> effectType;

    /// Returns the default settings of the flash with which bricks react to a hit.
    static HitFlashConfig OfHits() {
        return {.flashCurve = {{{0, 1, 0, -3.3f}, {0.3f, 0, -3.3f, 0}, {1, 0, 0, 0}}}, .flashSpeed = 5, .flashColor = {1, 1, 1, 0.35f}};
    }
    /// Returns the duration of the flash in seconds; 0 if there is no flash.
    float FlashTime() const { return flashSpeed > 0 ? std::min(flashCurve.LastTime(), 1.0f) / flashSpeed : 0; }
    /// Sets the colour and the look of the flash in `material`, whose shader must be "flash".
    void InitMaterial(engine::Material& material) const;
    /// Advances the flash by `seconds`: reduces `amount`, which falls from 1 to 0, and updates the material. Call it in every frame of the flash.
    void FlashUpdate(engine::Material& material, float seconds, float& amount) const;
    FIELDS(flashCurve, flashSpeed, flashColor, effectType)
};

struct BrickShieldConfig {
    DamageTypeCondition condition;  ///< selects the hits whose damage the shield changes by `damageFix`
    BrickDamageFix damageFix;
    DamageTypeCondition weakCondition;  ///< selects the hits against which the shield is weak: it changes their damage by `weakDamageFix`
    BrickDamageFix weakDamageFix;
    bool weakBrokenShield = false;  ///< whether a hit that fulfils `weakCondition` breaks the whole shield
    EffectPair shieldEFfect, shieldBrokenEFfect;
    EffectPair shieldBeHit{.Audio = {"brick/hit"}};  ///< effect of a hit while the brick has the shield; replaces the brick's `hitEffect`
    FIELDS(condition, damageFix, weakCondition, weakDamageFix, weakBrokenShield, shieldEFfect, shieldBrokenEFfect, shieldBeHit)
};

struct BrickConfig {
    bool isProp = false;  ///< whether the brick is a prop, which is collected instead of killed
    bool canEliminate = true;  ///< whether the brick disappears after it has hurt the character from the last row
    ByBackground<SpriteRef> picture;
    ByLevel<EffectPair> hitEffect{{.Audio = {"brick/hit"}}}, dieEffect;
    ByLevel<HitFlashConfig> hitFlash{HitFlashConfig::OfHits()};
    bool hasInitShield = false;
    BrickShieldConfig initShield;
    engine::SoundPath shieldBreak, skillSound;
    ByBackground<int> descriptionID;  ///< text key of the name; the key of the description is greater by 10000

    virtual ~BrickConfig() = default;
    std::string Name() const { return TextOf(descriptionID.Value().Value()); }
    std::string Description() const { return TextOf(descriptionID.Value().Value() + 10000); }
    std::string GetName(int level, int background) const { return TextOf(descriptionID.GetValue(level).GetValue(background)); }
    std::string GetDescription(int level, int background) const { return TextOf(descriptionID.GetValue(level).GetValue(background) + 10000); }
    FIELDS(isProp, canEliminate, picture, hitEffect, dieEffect, hitFlash, hasInitShield, initShield, shieldBreak, skillSound, descriptionID)

private:
    static std::string TextOf(int key);
};

struct SimpleBrickConfig : BrickConfig {
    ByBackground<SpriteRef> strongPicture;  ///< sprite of the brick while it has a shield
    FIELDS_AND(BrickConfig, strongPicture)
};
struct AddBallBrickConfig : BrickConfig {
    SkillType addSkill = SkillType::NoneSkill;
    int addCnt = 1;
    ByLevel<EffectPair> gainEffect;
    FIELDS_AND(BrickConfig, addSkill, addCnt, gainEffect)
};
struct SurpriseBrickConfig : BrickConfig {
    TemplateRef surpriseFallPrefab;
    ByBackground<EffectPair> quesionPrefab;
    engine::SoundPath fallSound;
    FIELDS_AND(BrickConfig, surpriseFallPrefab, quesionPrefab, fallSound)
};
struct SlimeBrickConfig : BrickConfig {
    ByLevel<engine::SoundPath> slimeSplit;
    SpriteRef splitPicture;  ///< sprite of the small slimes into which a slime splits
    int addCoin = 0;
    FIELDS_AND(BrickConfig, slimeSplit, splitPicture, addCoin)
};
struct ClockBrickConfig : BrickConfig {
    ByLevel<engine::SoundPath> roundCount, triggerEffect;
    FIELDS_AND(BrickConfig, roundCount, triggerEffect)
};
struct AroundBreakBrickConfig : BrickConfig {
    ByLevel<EffectPair> brokenEffect;
    FIELDS_AND(BrickConfig, brokenEffect)
};
struct StarBrickConfig : BrickConfig {
    TemplateRef starBallPrefab;
    engine::SoundPath fallSound;
    OverrideElementConfig<SpriteRef> signs;  ///< the sign that a star of each element shows, for players who can't tell the colours apart
    FIELDS_AND(BrickConfig, starBallPrefab, fallSound, signs)
};
struct DialBrickConfig : BrickConfig {
    ByLevel<engine::SoundPath> invalidHitAudio;
    ByLevel<TemplateRef> invalidHitEffect;
    ByLevel<HitFlashConfig> invalidHitFlash;  ///< flash when a ball hits an armoured side, where it does no damage
    /// Sprite of the armoured sides, where balls do no damage. It must show the bottom side armoured, and for `DialDoubleBrick` also the right side:
    /// the game rotates the sprite.
    SpriteRef steel;
    FIELDS_AND(BrickConfig, invalidHitAudio, invalidHitEffect, invalidHitFlash, steel)
};
struct DialDoubleBrickConfig : DialBrickConfig {};
struct ClockBossBrickConfig : DialBrickConfig {};
struct CircuitBoardBossBrickConfig : DialBrickConfig {};
struct VirusBrickConfig : BrickConfig {
    ByLevel<SpriteRef> firstPicture, secondpicture, thirdPicture;
    ByLevel<int> summonRound, maxSummonCount, maxSplitCount;
    ByLevel<float> splitHealthPercent, summonHealthPercent;
    FIELDS_AND(BrickConfig, firstPicture, secondpicture, thirdPicture, summonRound, maxSummonCount, maxSplitCount, splitHealthPercent,
               summonHealthPercent)
};
struct PowerBrickConfig : BrickConfig {
    ByLevel<SpriteRef> circuitPicture;  ///< sprite of the brick while the battle takes place inside the games console of chapter 3
    FIELDS_AND(BrickConfig, circuitPicture)
};
struct ValveBrickConfig : BrickConfig {
    ByLevel<EffectPair> skillEffect;
    FIELDS_AND(BrickConfig, skillEffect)
};
struct AddAbilityBrickConfig : BrickConfig {
    OverrideElementConfig<EffectPair> ballAddAbilityEffect, enterEffect;
    OverrideElementConfig<int> maxUseTime;
    OverrideElementConfig<TemplateRef> selfEffect;
    TemplateRef mathSelfEffectAdd, mathSelfEffectMinus;
    EffectPair mathAdd, mathMinus;
    engine::OrderedMap<BallChangeType, SpriteRef> signs;
    FIELDS_AND(BrickConfig, ballAddAbilityEffect, enterEffect, maxUseTime, selfEffect, mathSelfEffectAdd, mathSelfEffectMinus, mathAdd, mathMinus,
               signs)
};
/// Settings of big bricks, such as bosses, which have an entrance of their own and flash while they die.
struct BodyBrickConfig : BrickConfig {
    HitFlashConfig dieFlash;
    ByLevel<EffectPair> enterEffect;
    engine::SoundPath enterSound, dieSound;
    FIELDS_AND(BrickConfig, dieFlash, enterEffect, enterSound, dieSound)
};
struct VictoryBrickConfig : BodyBrickConfig {};
struct EliteBrickConfig : VictoryBrickConfig {};
struct WallBrickConfig : BrickConfig {
    OverrideShapeConfig<ByLevel<SpriteRef>> shapePicture;
    FIELDS_AND(BrickConfig, shapePicture)
};
struct BonusBrickConfig : BrickConfig {
    int addCoin = 0;
    FIELDS_AND(BrickConfig, addCoin)
};
struct BaseBossBrickConfig : BodyBrickConfig {};
struct TreeBossBrickConfig : BaseBossBrickConfig {
    int toughNum = 0, remainRounds = 0;
    BrickShieldConfig shieldOther;
    FIELDS_AND(BaseBossBrickConfig, toughNum, remainRounds, shieldOther)
};
struct DishuBossBrickConfig : BaseBossBrickConfig {
    int summonNum = 0;
    ByLevel<EffectPair> switchOutEffect, switchInEffect;
    FIELDS_AND(BaseBossBrickConfig, summonNum, switchOutEffect, switchInEffect)
};
struct DishuBrickConfig : BrickConfig {
    ByBackground<SpriteRef> hidingPicture;
    ByLevel<EffectPair> switchOutEffect, switchInEffect;
    FIELDS_AND(BrickConfig, hidingPicture, switchOutEffect, switchInEffect)
};
struct CactusBossBrickConfig : BaseBossBrickConfig {
    float healRate = 0;
    ByLevel<EffectPair> blinkInEffect, blinkOutEffect;
    FIELDS_AND(BaseBossBrickConfig, healRate, blinkInEffect, blinkOutEffect)
};
struct PumpkinBossBrickConfig : BaseBossBrickConfig {
    BrickShieldConfig shieldSelf;
    engine::SoundPath shieldSpawn, shieldDisappear, shieldOn, shieldOff;
    EffectPair shieldHit;
    FIELDS_AND(BaseBossBrickConfig, shieldSelf, shieldSpawn, shieldDisappear, shieldOn, shieldOff, shieldHit)
};
struct CactusBrickConfig : BrickConfig {
    float healRate = 0;  ///< fraction of its initial hit points, 0 to 1, that the brick heals in each round
    FIELDS_AND(BrickConfig, healRate)
};

/// The template of a type of brick, and the coefficients with which `BrickInfo::CaltFinalHp` computes its hit points.
struct BrickData {
    BrickType type = BrickType::None;
    TemplateRef Prefab;
    int BaseHelath = 1, LayerHelath = 1, LevelHelath = 0;
    FIELDS(type, Prefab, BaseHelath, LayerHelath, LevelHelath)
};

struct BrickTable : engine::DataAsset {
    SimpleBrickConfig simple;
    AddBallBrickConfig addBall, addBomb, addLaser, addSplit;
    SurpriseBrickConfig surprise;
    SlimeBrickConfig slime, bonusSlime;
    ClockBrickConfig clock;
    AroundBreakBrickConfig around;
    StarBrickConfig star;
    DialBrickConfig dial, dialDouble;
    ClockBossBrickConfig clockBossBrick;
    VirusBrickConfig virusBrickConfig;
    PowerBrickConfig powerBrickConfig;
    CircuitBoardBossBrickConfig circuitBoardBossConfig;
    ValveBrickConfig valveBrickConfig;
    AddAbilityBrickConfig addAbilityBrickConfig;
    VictoryBrickConfig victoryBrickConfig;
    WallBrickConfig wallBrickConfig;
    BrickConfig highHp;
    BonusBrickConfig bonus;
    EliteBrickConfig elite;
    TreeBossBrickConfig treeBoss;
    DishuBossBrickConfig dishuBoss;
    DishuBrickConfig dishu;
    CactusBossBrickConfig cactusBoss;
    PumpkinBossBrickConfig pumpkinBoss;
    CactusBrickConfig cactus;
    BrickConfig ninja, potion, laser, jump, bat, undead, tomb;
    BaseBossBrickConfig vexarBoss, laserBoss, spiderBoss, brainBoss;
    std::vector<BrickData> bricks;  ///< one entry for each `BrickType`, whose value is the index

    /// Returns the settings of a type of brick; null for `None` and `End`.
    const BrickConfig* GetConfig(BrickType type) const;
    const BrickData* GetData(BrickType type) const;

    FIELDS(simple, addBall, addBomb, addLaser, addSplit, surprise, slime, bonusSlime, clock, around, star, dial, dialDouble, clockBossBrick,
           virusBrickConfig, powerBrickConfig, circuitBoardBossConfig, valveBrickConfig, addAbilityBrickConfig, victoryBrickConfig, wallBrickConfig,
           highHp, bonus, elite, treeBoss, dishuBoss, dishu, cactusBoss, pumpkinBoss, cactus, ninja, potion, laser, jump, bat, undead, tomb,
           vexarBoss, laserBoss, spiderBoss, brainBoss, bricks)
};

}  // namespace Vantorel
