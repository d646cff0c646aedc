#include "core/data/DamageRules.h"

#include "core/HitContext.h"

namespace Vantorel {

bool DamageTypeCondition::isTrue(const HitContext* hit) const {
    return hit && (hit->damageType & hasFlag) == hasFlag && Any(hit->damageType & include) && !Any(hit->damageType & exclude);
}

}  // namespace Vantorel
