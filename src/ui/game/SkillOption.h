// The level pips on the card of an offered buff. Buffs with the same tag form a line, whose level grows with each pick: the pips show its present
// level, and the level that this buff would lead to. The last pip stands for the line's strongest buff.
#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SkillOption final : public engine::Component {
public:
    static constexpr int EPIC = 100;  ///< added to `next` if the card offers the strongest buff

    std::vector<engine::Ref<engine::ClipPlayer>> SkillLevel;  ///< one for each pip

    /// Lights the pips below `cur`, and lets those from `cur` to below `next` blink.
    void SetLevel(int cur, int next);

    FIELDS(SkillLevel)
};

}  // namespace Vantorel
