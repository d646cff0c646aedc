// The level pips on the card of an offered buff. Buffs with the same tag form a line, whose level grows with each pick: the pips show its present
// level, and the level that this buff would lead to. The last pip stands for the line's strongest buff.
#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SkillOption final : public engine::Component {
public:
    static constexpr int EPIC = 100;  ///< add this to `next` in `SetLevel` if the card offers the strongest buff: then the last pip blinks

    std::vector<engine::Ref<engine::ClipPlayer>> SkillLevel;  ///< the animation of each pip, from the lowest level up

    /// Lights the first `cur` pips: the level that the player's buffs of this kind have reached. The pips after them blink, up to `next`: the level
    /// that they would reach with the offered buff.
    void SetLevel(int cur, int next);

    FIELDS(SkillLevel)
};

}  // namespace Vantorel
