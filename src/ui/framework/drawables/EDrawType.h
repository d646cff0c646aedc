// The shapes that a picture can be drawn in.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EDrawType {
    Simple,       ///< stretched
    Sliced,       ///< its border keeps its size
    Tiled,        ///< repeated in its own size
    Filled,       ///< a part of it
    Circle,
    CircleFrame,
    RectFrame,
};
ENUM_NAMES(EDrawType, Simple, Sliced, Tiled, Filled, Circle, CircleFrame, RectFrame)

/// Flipped: the picture turned round. Mirrored: the picture is one half, or quarter, of a symmetric one.
enum class ETransType { None, Horizontal, Vertical, Both };
ENUM_NAMES(ETransType, None, Horizontal, Vertical, Both)

/// From which side a filled picture grows. The meaning of its origin follows: Left, Right; Bottom, Top; the corners clockwise from the lower
/// left one; Bottom, Left, Top, Right; Bottom, Right, Top, Left.
enum class EFillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(EFillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

}  // namespace Lumora
