// The designers' settings for battles that do not belong to a single kind of ball, brick or element: tuning, sounds, effects; and the
// settings of aids, hints and prices.
#pragma once

#include "core/data/BrickConfig.h"
#include "core/data/MapEvent.h"

namespace Vantorel {

/// One step in which a long volley gets faster.
struct AccelerateConfig {
    float accelerateTime = 0;  ///< when the step begins, in seconds since the first ball
    float accelerateZoom = 1;  ///< factor of the balls' speed
    float damageZoom = 0;  ///< damage that is added to each hit, as a factor of the character's attack
    FIELDS(accelerateTime, accelerateZoom, damageZoom)
};

struct ComboNumberConfig {
    int comboNumber = 0;
    EffectPair comboEffectLoop, comboEffectEnd, comboHit;
    float comboHitCD = 0;  ///< shortest time between two `comboHit`, in seconds
    FIELDS(comboNumber, comboEffectLoop, comboEffectEnd, comboHit, comboHitCD)
};

/// When a volley is praised: it needs at least `minCombo` and `minKill`, and in addition `triggerCombo` or `triggerKill`.
struct NiceShootCondition {
    int minCombo = 0, minKill = 0;
    float triggerKill = 0;  ///< share of the bricks on the field that the volley has killed, 0 to 1
    float triggerCombo = 0;
    FIELDS(minCombo, minKill, triggerKill, triggerCombo)
};

struct GlobalConfig : engine::DataAsset {
    float damageShowRate = 1;  ///< factor by which screens show hit points and damage larger than they are in the rules
    int bonusRoundLimit = 0, extraHealth = 0;
    OverrideLevelConfig<int> endlessStageSwitchRound;
    float presentBallCount = 1, recycleShowCount = 0;
    float launchVelocity = 0;  ///< speed of the simulated ball that draws the aiming line
    float shootInterval = 0;
    DisturbanceMaker disturbance;
    int skillInterval = 0;
    NiceShootCondition niceCondition;
    InheritMaker inherit;
    float fireInterval = 0;
    std::vector<AccelerateConfig> accelerateConfigs;
    std::vector<ComboNumberConfig> comboNumberConfigs;
    OverrideLevelConfig<OverrideBackgroundConfig<SpriteRef>> computerBg;

    // Sound events.
    engine::SoundPath absorbBall, shootBall, hurtSound, getSkill, chooseSkill, comfirmSkill, bossClockOpen, bossClockClose, bossClockDie, warning,
        endBGM, levelStart, levelEnd, hitPipe, hitValve, coinDrop, coinCollect, bonusClear, brickDown, bombBreaker, startAim, portalSwitch,
        absorbPipe, timeStop, blackHole, bossPipeAppear, bossComputerAppear, bossComputerkDie, tvBrokenAudio, bossFire, uiPauseGame, uiContinueGame,
        uiRetry, uiBack, skillFull, useSkill, uiStarAppear, uiRewards, uiNormalEgg, uiRareEgg, uiBuffIcon, uiBuffTooltipHide, strongHint, weakHint,
        popupBoss, popupEspecial, popupFase;
    engine::OrderedMap<ElementType, engine::SoundPath> evolveSound;
    std::vector<engine::SoundPath> bossClockAppear, hitLevelWall;  ///< sounds; `hitLevelWall` has one for each chapter

    // Floating numbers and effects.
    OverrideElementConfig<TemplateRef> damageNumber;
    TemplateRef criticalNumber, killNumber, HealNumber, HardNumber, skillNumber, MeltNumber, ThunderFireNumber, ThunderIceNumber, WindFireNumber,
        WindIceNumber;
    EffectPair killEffect, criticalEffect, clockHealing, tough, bonusLevelEffect, bossLevelEffect, dangerHintEffect;
    TemplateRef spriteEffectPrefab, bombBreakerEffectPrefab;
    OverrideElementConfig<EffectPair> evolutionEffect;
    OverrideElementConfig<engine::Color> sightingLineColor;
    OverrideElementConfig<TemplateRef> sightingLineEffect;

    FIELDS(damageShowRate, bonusRoundLimit, extraHealth, endlessStageSwitchRound, presentBallCount, recycleShowCount, launchVelocity, shootInterval,
           disturbance, skillInterval, niceCondition, inherit, fireInterval, accelerateConfigs, comboNumberConfigs, computerBg, absorbBall, shootBall,
           hurtSound, getSkill, chooseSkill, comfirmSkill, bossClockOpen, bossClockClose, bossClockDie, warning, endBGM, levelStart, levelEnd,
           hitPipe, hitValve, coinDrop, coinCollect, bonusClear, brickDown, bombBreaker, startAim, portalSwitch, absorbPipe, timeStop, blackHole,
           bossPipeAppear, bossComputerAppear, bossComputerkDie, tvBrokenAudio, bossFire, uiPauseGame, uiContinueGame, uiRetry, uiBack, skillFull,
           useSkill, uiStarAppear, uiRewards, uiNormalEgg, uiRareEgg, uiBuffIcon, uiBuffTooltipHide, strongHint, weakHint, popupBoss, popupEspecial,
           popupFase, evolveSound, bossClockAppear, hitLevelWall, damageNumber, criticalNumber, killNumber, HealNumber, HardNumber, skillNumber,
           MeltNumber, ThunderFireNumber, ThunderIceNumber, WindFireNumber, WindIceNumber, killEffect, criticalEffect, clockHealing, tough,
           bonusLevelEffect, bossLevelEffect, dangerHintEffect, spriteEffectPrefab, bombBreakerEffectPrefab, evolutionEffect, sightingLineColor,
           sightingLineEffect)
};

/// Settings of the character's energy, and of the aids (special actions in a battle) that are charged with it.
struct PropsConfig : engine::DataAsset {
    float maxEnergy = 0, energyByRound = 0, energyByCombo = 0, energyByKill = 0, energyByProps = 0;
    int evolutionLastTime = 0;  ///< number of rounds that the aid `PropsType::Evolution` lasts
    /// Prices in coins of an aid's first, second, ... use in a level; the last price repeats.
    engine::OrderedMap<PropsType, std::vector<int>> coinCost;
    SubLevel::SubLevelMapEvent starEvent;  ///< the bricks that the aid `PropsType::Star` places

    const std::vector<int>& CoinCost(PropsType type) const {
        static const std::vector<int> FREE;
        const std::vector<int>* prices = coinCost.Find(type);
        return prices ? *prices : FREE;
    }
    FIELDS(maxEnergy, energyByRound, energyByCombo, energyByKill, energyByProps, evolutionLastTime, coinCost, starEvent)
};

/// A hint that is shown on the field for some rounds.
struct HintSetting {
    TemplateRef hintTemplate;  ///< must have a `BaseHint` component
    int round = 0;
    bool noCanvas = false;  ///< placed in the world, not on the canvas of the hints
    FIELDS(hintTemplate, round, noCanvas)
};
struct GuideConfig : engine::DataAsset {
    engine::OrderedMap<std::string, HintSetting> bgHintSettings;  ///< hints by the key with which levels show them
    FIELDS(bgHintSettings)
};

enum class PurchasableType : int32_t { VitalityByCoin = 0 };
ENUM_NAMES(PurchasableType, VitalityByCoin)
enum class CurrencyType : int32_t { Coin = 0 };
ENUM_NAMES(CurrencyType, Coin)
struct PriceInfo {
    CurrencyType type = CurrencyType::Coin;
    int price = 0, num = 0;
    FIELDS(type, price, num)
};
struct PriceConfig : engine::DataAsset {
    engine::OrderedMap<PurchasableType, PriceInfo> priceTable;
    FIELDS(priceTable)
};

}  // namespace Vantorel
