// A designer's settings for a new brick, in placement events (MapEvent.h) and in endless and bonus runs (battle/levels/SubLevelConfig.h).
// `GetBrickInfo` turns them into a `BrickInfo`, from which the brick is created.
#pragma once

#include "core/data/BrickInfo.h"

namespace Vantorel::SubLevel {

struct SubLevelBrickRTSetting {
    BrickType brick = BrickType::None;
    float hpMul = 0, hpBase = 1;  ///< the brick has `hpBase` + `hpMul` x the round's usual hit points
    float energyDrop = 1;
    bool canMove = false, inGrid = true, canHeal = true;
    ElementType element = ElementType::None;
    SkillType skill = SkillType::NoneSkill;
    bool skillAddToBall = false, destroyOtherBrick = false, isFinalBoss = false;
    BrickShape shape = BrickShape::None;
    BallChangeType ballChange = BallChangeType::None;
    int ballChangeNum = 0;
    float moveTime = 0;
    engine::Vector3 offset, scale{1, 1, 1};
    DebuffType debuff = DebuffType::None;
    int debuffRound = 0;

    float FinalHp(float roundHp) const { return hpBase + hpMul * roundHp; }
    /// Returns the data from which the brick is created. `pos`: row and column. `roundHp`: usual hit points of bricks in this round.
    BrickInfo GetBrickInfo(engine::Vector2Int pos, float roundHp) const;

    FIELDS(brick, hpMul, hpBase, energyDrop, canMove, inGrid, canHeal, element, skill, skillAddToBall, destroyOtherBrick, isFinalBoss, shape,
           ballChange, ballChangeNum, moveTime, offset, scale, debuff, debuffRound)
};

}  // namespace Vantorel::SubLevel
