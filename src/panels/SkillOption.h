// Shows a level on the card of an offered buff, with dots and a star. Buffs with the same main tag form a series, whose level grows with each
// pick. The dots show the level that the series has now, and the level that it would reach with this buff. The star blinks if the buff is legendary,
// or if the series already has a legendary one.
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

    /// Shows the present level of the buff's series (`cur`) by lit dots, and the level that it would reach with the offered buff (`next`) by blinking
    /// ones. For a legendary buff, add `EPIC` to `next`: then the star and all unlit dots blink.
    void SetLevel(int cur, int next);

    FIELDS(SkillLevel)
};

}  // namespace Vantorel
