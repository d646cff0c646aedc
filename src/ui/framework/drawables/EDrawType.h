// The shapes that a picture can be drawn in.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EDrawType {
    Simple,       ///< stretched
    Sliced,       ///< its border keeps its size
    Tiled,
    Filled,       ///< a part of it
    Circle,
    CircleFrame,
    RectFrame,
};
ENUM_NAMES(EDrawType, Simple, Sliced, Tiled, Filled, Circle, CircleFrame, RectFrame)

}  // namespace Lumora
