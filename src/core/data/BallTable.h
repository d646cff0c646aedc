// Settings of the balls and of the skills that balls can have.
#pragma once

#include "core/data/EffectPair.h"
#include "core/data/Override.h"
#include "core/data/ValueMaker.h"
#include "engine/scene/Assets.h"

namespace Vantorel {

using TemplateRef = engine::AssetRef<engine::Template>;

struct BallConfig {
    OverrideElementConfig<TemplateRef> ballEffect;  ///< visual effect that follows the ball
    OverrideElementConfig<EffectPair> ballHitEffectPair;
    OverrideElementConfig<ValueMaker> ballHitDamage;
    OverrideElementConfig<float> ballVelocity;  ///< speed in units per second
    FIELDS(ballEffect, ballHitEffectPair, ballHitDamage, ballVelocity)
};

struct SkillConfig {
    OverrideElementConfig<TemplateRef> selfEffect;  ///< visual effect on balls with this skill, and on bricks that trigger it when they are hit
    OverrideElementConfig<EffectPair> playEffect;
    OverrideElementConfig<ValueMaker> playDamage;
    FIELDS(selfEffect, playEffect, playDamage)
};
struct BombConfig : SkillConfig {
    OverrideElementConfig<EffectPair> bigEffect;  ///< not used: a bomb of a higher level shows a larger `playEffect`
    FIELDS_AND(SkillConfig, bigEffect)
};
struct LaserConfig : SkillConfig {
    OverrideElementConfig<EffectPair> laserEffect;  ///< beam of the laser
    FIELDS_AND(SkillConfig, laserEffect)
};
struct SplitConfig : SkillConfig {
    OverrideElementConfig<EffectPair> splitPlay;
    int ballCount = 2, ballCountWithBuff = 4;  ///< not used: `GlobalGroup::splitCnt` is the number of balls that a split makes
    /// Probability, 0 to 1, that a ball from a split gets the bomb skill, and separately that it gets the laser skill. Only applies if a buff has
    /// enabled it.
    float withSkillProbability = 0;
    FIELDS_AND(SkillConfig, splitPlay, ballCount, ballCountWithBuff, withSkillProbability)
};

struct BallTable : engine::DataAsset {
    BallConfig ball, drill;  ///< settings of plain balls (`ball`) and of star balls (`drill`), which fly through bricks
    BombConfig bomb;
    LaserConfig laser;
    SplitConfig split;
    TemplateRef ballPrefab;

    const SkillConfig* GetSkillConfig(SkillType skill) const {
        switch (skill) {
            case SkillType::BombSkill: return &bomb;
            case SkillType::LaserSkill: return &laser;
            case SkillType::SplitSkill: return &split;
            default: return nullptr;
        }
    }
    FIELDS(ball, drill, bomb, laser, split, ballPrefab)
};

}  // namespace Vantorel
