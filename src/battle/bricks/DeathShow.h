// The close-up in which bosses and other big bricks die.
#pragma once

#include <vector>

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Settings of the close-up for one dying brick.
struct DeathShow {
    engine::Vector2 place;  ///< middle of the dying brick, in world space
    std::vector<engine::Ref<engine::SpriteRenderer>> pictures;  ///< the brick's sprites, which shake and stay bright; may contain null
    float seconds = 1;    ///< real time from the start to the white flash
    bool isSlow = true;   ///< the battle almost stands still and gets dark until the white flash
    float closer = isSlow ? 1 : 0.5f;  ///< by how much the camera's size shrinks, in world units
};

/// Moves the view closer to a dying brick until a white flash, with which the normal view and time scale begin to return. Ends a moment later.
///
/// `GameManager` should run this routine: one of the brick's own would stop when the brick leaves the field, and the view would stay as it is.
engine::Routine PlayDeathShow(DeathShow show);

}  // namespace Vantorel
