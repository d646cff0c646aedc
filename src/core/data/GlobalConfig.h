// The battle's tuning, sounds and effects that belong to no single kind of thing.
#pragma once

#include "core/data/BrickConfig.h"
#include "core/data/MapEvent.h"

namespace Vantorel {

/// A step of the speed-up of a long volley.
struct AccelerateConfig {
    float accelerateTime = 0;  ///< seconds since the first ball
    float accelerateZoom = 1;  ///< factor of the balls' speed
    float damageZoom = 0;      ///< extra damage
    FIELDS(accelerateTime, accelerateZoom, damageZoom)
};

struct ComboNumberConfig {
    int comboNumber = 0;
    EffectPair comboEffectLoop, comboEffectEnd, comboHit;
    float comboHitCD = 0;  ///< least seconds between two `comboHit`
    FIELDS(comboNumber, comboEffectLoop, comboEffectEnd, comboHit, comboHitCD)
};

struct NiceShootCondition {
    int minCombo = 0, minKill = 0;
    float triggerKill = 0;  ///< share of the bricks
    float triggerCombo = 0;
    FIELDS(minCombo, minKill, triggerKill, triggerCombo)
};

struct GlobalConfig : engine::DataAsset {
    float damageShowRate = 1;  ///< of hit points and damage before they are shown
    int bonusRoundLimit = 0, extraHealth = 0;
    OverrideLevelConfig<int> endlessStageSwitchRound;
    float presentBallCount = 1, recycleShowCount = 0;
    float launchVelocity = 0;  ///< of the aiming line's ball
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
    std::vector<engine::SoundPath> bossClockAppear, hitLevelWall;  ///< walls by chapter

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

/// The character's energy and the props charged by it.
struct PropsConfig : engine::DataAsset {
    float maxEnergy = 0, energyByRound = 0, energyByCombo = 0, energyByKill = 0, energyByProps = 0;
    int evolutionLastTime = 0;  ///< rounds
    engine::OrderedMap<PropsType, std::vector<int>> coinCost;  ///< of the first use in a level, the second, ...; the last repeats
    SubLevel::SubLevelMapEvent starEvent;  ///< what the star prop brings

    const std::vector<int>& CoinCost(PropsType type) const {
        static const std::vector<int> FREE;
        const std::vector<int>* prices = coinCost.Find(type);
        return prices ? *prices : FREE;
    }
    FIELDS(maxEnergy, energyByRound, energyByCombo, energyByKill, energyByProps, evolutionLastTime, coinCost, starEvent)
};

/// A hint that stands on the field for some rounds.
struct HintSetting {
    TemplateRef hintTemplate;  ///< carries a `BaseHint`
    int round = 0;
    bool noCanvas = false;     ///< stands in the world, not on the canvas of the hints
    FIELDS(hintTemplate, round, noCanvas)
};
struct GuideConfig : engine::DataAsset {
    engine::OrderedMap<std::string, HintSetting> bgHintSettings;  ///< by the key that levels name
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
