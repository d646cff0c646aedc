// The pips of an offered buff: how far the run has come in its line, and how far this buff would lead. The last pip stands for the line's
// strongest buff.
#pragma once

#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class SkillOption final : public engine::Component {
public:
    static constexpr int EPIC = 100;  ///< what the strongest buff of a line adds to its level

    std::vector<engine::Ref<engine::ClipPlayer>> SkillLevel;  ///< one for each pip

    /// Pips below `cur` are lit, from there to below `next` they blink.
    void SetLevel(int cur, int next);

    FIELDS(SkillLevel)
};

}  // namespace Vantorel
