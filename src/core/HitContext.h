// The data of one hit. The ball, skill or element that causes the hit creates it; the brick, the damage formula, the counters and the buffs
// read it and add to it.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Vantorel {

class BaseBall;
class BaseBrick;

struct HitContext {
    bool isStar = false;
    int comboAdd = 0;  ///< combo points that this hit adds; set by `GameManager::AddCombo`
    int hitCount = 0;  ///< combo points of the volley before the ball's hit; skills, wind and lightning that this hit causes have the same value
    DamageType damageType = DamageType::None;
    HitDir hitDir = HitDir::None;
    ElementType elementType = ElementType::None;
    engine::Ref<BaseBall> ball;
    engine::Ref<BaseBrick> brick;
    engine::Vector2 hitPoint;
    engine::Vector2 hitDirection;  ///< unit vector: direction in which the ball or the wind hits the brick; zero for other hits
    engine::Vector2 gridPoint;     ///< only for hits by balls: centre of the cell that was hit; a brick can cover several cells
};

}  // namespace Vantorel
