#include "core/data/BrickSetting.h"

namespace Vantorel::SubLevel {

BrickInfo SubLevelBrickRTSetting::GetBrickInfo(engine::Vector2Int pos, float roundHp) const {
    BrickInfo info(brick, pos.x, pos.y, FinalHp(roundHp));
    info.energyDrop = energyDrop;
    info.canMove = canMove;
    info.inGrid = inGrid;
    info.canHeal = canHeal;
    info.element = element;
    info.skill = skill;
    info.skillAddToBall = skillAddToBall;
    info.destroyOtherBrick = destroyOtherBrick;
    info.isFinalBoss = isFinalBoss;
    info.shape = shape;
    info.ballChange = ballChange;
    info.ballChangeNum = ballChangeNum;
    info.moveTime = moveTime;
    info.offset = offset;
    info.scale = scale;
    info.debuffType = debuff;
    info.debuffRound = debuffRound;
    return info;
}

}  // namespace Vantorel::SubLevel
