// Shows a level on the card of an offered buff, with four dots and a star. Buffs with the same main tag form a series, whose level grows with each
// pick. The dots show the level that the series has now, and the level that it would reach with this buff. The star blinks if the buff is legendary.
#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SkillOption final : public engine::Component {
public:
    /// Add this to `next` when you call `SetLevel` for a legendary buff. Then the star at the end of the row blinks, together with all dots that
    /// aren't lit.
    static constexpr int EPIC = 100;

    std::vector<engine::Ref<engine::ClipPlayer>> SkillLevel;  ///< the animations of the dots, from the lowest level up, and of the star

    /// Lights `cur` dots, and lets the others up to `next` blink. The star blinks if `next` is `EPIC` or more. `cur`: the level that the buff's
    /// series has now. `next`: the level that the series would reach with the offered buff; for a legendary buff, add `EPIC`.
    void SetLevel(int cur, int next);

    FIELDS(SkillLevel)
};

}  // namespace Vantorel
