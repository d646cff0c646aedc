// One hit, from the ball, skill or element that made it to the brick, the damage formula, the counters and the buffs. Its maker
// fills it, later stages add to it.
#pragma once

#include "core/GameTypes.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace Vantorel {

class BaseBall;
class BaseBrick;

struct HitContext {
    bool isStar = false;
    int comboAdd = 0;  ///< combo points that this hit adds; written by the combo count
    int hitCount = 0;  ///< the battle's combo when the hit was counted; a hit caused by another copies it
    DamageType damageType = DamageType::None;
    HitDir hitDir = HitDir::None;
    ElementType elementType = ElementType::None;
    engine::Ref<BaseBall> ball;
    engine::Ref<BaseBrick> brick;
    engine::Vector2 hitPoint;
    engine::Vector2 hitDirection;  ///< unit vector
    engine::Vector2 gridPoint;     ///< of the brick's cell that was hit
};

}  // namespace Vantorel
