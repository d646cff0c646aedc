// The designers' general settings for battles: rules, sounds and effects that don't belong to a single type of ball, brick or element. Also the
// settings of power-ups, hints and prices.
#pragma once

#include "core/data/BrickConfig.h"
#include "core/data/MapEvent.h"

namespace Vantorel {

/// One of the steps in which the balls of a long volley get faster.
struct AccelerateConfig {
    float accelerateTime = 0;  ///< seconds from the start of the volley until this speed-up of the balls
    float accelerateZoom = 1;  ///< speed of the balls in this speed-up step, as a factor of their normal speed
    float damageZoom = 0;  ///< extra damage of each hit while the balls have this step's speed, as a factor of the character's attack
    FIELDS(accelerateTime, accelerateZoom, damageZoom)
};

struct ComboNumberConfig {
    int comboNumber = 0;
    EffectPair comboEffectLoop, comboEffectEnd, comboHit;
    float comboHitCD = 0;  ///< minimum number of seconds between two plays of the effect `comboHit`
    FIELDS(comboNumber, comboEffectLoop, comboEffectEnd, comboHit, comboHitCD)
};

/// What a volley must reach to be praised ("nice"): both `minCombo` and `minKill`, and also `triggerCombo` or `triggerKill`. There is no praise while
/// a brick is in the last row, nor in chapter 4.
struct NiceShootCondition {
    int minCombo = 0, minKill = 0;
    float triggerKill = 0;  ///< fraction of the bricks, 0 to 1: a praised volley must kill at least so many, or reach `triggerCombo`
    float triggerCombo = 0;
    FIELDS(minCombo, minKill, triggerKill, triggerCombo)
};

struct GlobalConfig : engine::DataAsset {
    float damageShowRate = 1;  ///< the UI multiplies hit points and damage by this factor before it shows them
    int bonusRoundLimit = 0, extraHealth = 0;
    OverrideLevelConfig<int> endlessStageSwitchRound;
    float presentBallCount = 1, recycleShowCount = 0;
    float launchVelocity = 0;  ///< speed of the simulated ball whose path is the aiming line; must equal the speed of real balls
    float shootInterval = 0;
    DisturbanceMaker disturbance;
    int skillInterval = 0;
    NiceShootCondition niceCondition;
    InheritMaker inherit;
    float fireInterval = 0;
    std::vector<AccelerateConfig> accelerateConfigs;
    std::vector<ComboNumberConfig> comboNumberConfigs;
    OverrideLevelConfig<OverrideBackgroundConfig<SpriteRef>> computerBg;

    // --- Sounds ---
    engine::SoundPath absorbBall, shootBall, hurtSound, getSkill, chooseSkill, comfirmSkill, bossClockOpen, bossClockClose, bossClockDie, warning,
        endBGM, levelStart, levelEnd, hitPipe, hitValve, coinDrop, coinCollect, bonusClear, brickDown, bombBreaker, startAim, portalSwitch,
        absorbPipe, timeStop, blackHole, bossPipeAppear, bossComputerAppear, bossComputerkDie, tvBrokenAudio, bossFire, uiPauseGame, uiContinueGame,
        uiRetry, uiBack, skillFull, useSkill, uiStarAppear, uiRewards, uiNormalEgg, uiRareEgg, uiBuffIcon, uiBuffTooltipHide, strongHint, weakHint,
        popupBoss, popupEspecial, popupFase;
    engine::OrderedMap<ElementType, engine::SoundPath> evolveSound;
    /// Sounds. `bossClockAppear`: only the first one is ever played. `hitLevelWall`: one for each chapter.
    std::vector<engine::SoundPath> bossClockAppear, hitLevelWall;

    // --- Floating numbers and effects ---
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

/// Settings of the character's energy and of the power-ups in `PropsType`.
struct PropsConfig : engine::DataAsset {
    float maxEnergy = 0, energyByRound = 0, energyByCombo = 0, energyByKill = 0, energyByProps = 0;
    int evolutionLastTime = 0;  ///< number of rounds for which the character stays transformed (`PropsType::Evolution`)
    /// For each power-up, the prices in coins of its first, second and further uses in one battle. The last price also applies to all later uses.
    engine::OrderedMap<PropsType, std::vector<int>> coinCost;
    SubLevel::SubLevelMapEvent starEvent;  ///< the star bricks that the power-up `PropsType::Star` places on the field

    const std::vector<int>& CoinCost(PropsType type) const {
        static const std::vector<int> FREE;
        const std::vector<int>* prices = coinCost.Find(type);
        return prices ? *prices : FREE;
    }
    FIELDS(maxEnergy, energyByRound, energyByCombo, energyByKill, energyByProps, evolutionLastTime, coinCost, starEvent)
};

/// A hint that is shown on the field for some rounds.
struct HintSetting {
    TemplateRef hintTemplate;  ///< the hint itself; must have a `BaseHint` component
    int round = 0;
    bool noCanvas = false;  ///< whether the hint is placed directly in the scene, not on the canvas of the hints
    FIELDS(hintTemplate, round, noCanvas)
};
struct GuideConfig : engine::DataAsset {
    engine::OrderedMap<std::string, HintSetting> bgHintSettings;  ///< the hints that levels can show; the key is the name that levels use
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
