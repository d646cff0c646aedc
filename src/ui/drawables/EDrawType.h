// How a picture can be drawn: its shape, and how it is flipped, mirrored and filled.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EDrawType {
    Simple,       ///< stretched over the rectangle
    Sliced,       ///< the sprite's border keeps its width, the rest is stretched
    Tiled,        ///< the sprite's border keeps its width, the rest is repeated
    Filled,       ///< only a part shows, as in a progress bar; see `EFillMethod`
    Circle,
    CircleFrame,
    RectFrame,
};
ENUM_NAMES(EDrawType, Simple, Sliced, Tiled, Filled, Circle, CircleFrame, RectFrame)

/// The axes on which a picture is flipped or mirrored. A flipped picture is reversed. A mirrored one is drawn twice, each time in half of the
/// rectangle: the picture and its mirror image. With `Both` it is drawn four times.
enum class ETransType { None, Horizontal, Vertical, Both };
ENUM_NAMES(ETransType, None, Horizontal, Vertical, Both)

/// How a filled picture grows: along an axis, or like a fan around a corner (90 degrees), the middle of a side (180) or its own middle (360).
enum class EFillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(EFillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

// The values of `UImage::FillOrigin` for each method: the side from which the picture grows; for `EOrigin90` and `EOrigin180`, the corner or side
// around which the fan opens. Templates write a value's position in its list, from 0.
// clang-format off
struct EOriginHorizontal { enum { Left, Right }; };
struct EOriginVertical   { enum { Bottom, Top }; };
struct EOrigin90         { enum { BottomLeft, TopLeft, TopRight, BottomRight }; };
struct EOrigin180        { enum { Bottom, Left, Top, Right }; };
struct EOrigin360        { enum { Bottom, Right, Top, Left }; };
// clang-format on

}  // namespace Lumora
