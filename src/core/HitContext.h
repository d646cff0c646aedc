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
    int comboAdd = 0;  ///< combo points that this hit adds; set when the combo is counted
    int hitCount = 0;  ///< the battle's combo points before this hit; a hit that is caused by another hit copies the value from it
    DamageType damageType = DamageType::None;
    HitDir hitDir = HitDir::None;
    ElementType elementType = ElementType::None;
    engine::Ref<BaseBall> ball;
    engine::Ref<BaseBrick> brick;
    engine::Vector2 hitPoint;
    engine::Vector2 hitDirection;  ///< unit vector
    engine::Vector2 gridPoint;     ///< centre of the cell that was hit; a brick can cover several cells
};

}  // namespace Vantorel
