// How a picture can be drawn: its shape, and how it is flipped, mirrored and filled.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EDrawType {
    Simple,       ///< stretched over the rectangle
    Sliced,       ///< the sprite's border keeps its size, the rest is stretched
    Tiled,        ///< repeated in its own size
    Filled,       ///< only a part shows, as in a progress bar; see `EFillMethod`
    Circle,
    CircleFrame,
    RectFrame,
};
ENUM_NAMES(EDrawType, Simple, Sliced, Tiled, Filled, Circle, CircleFrame, RectFrame)

/// The axes on which a picture is flipped or mirrored. Flipped: it is shown the other way round. Mirrored: the rectangle shows the picture and
/// its mirror image side by side; on both axes, four of them.
enum class ETransType { None, Horizontal, Vertical, Both };
ENUM_NAMES(ETransType, None, Horizontal, Vertical, Both)

/// How a filled picture grows: along an axis, or by turning around a corner (90 degrees), the middle of a side (180) or its own middle (360).
/// Where it begins, `UImage::FillOrigin` says with a number from 0:
///
///     Horizontal    left, right
///     Vertical      bottom, top
///     Radial90      lower left, upper left, upper right, lower right
///     Radial180     bottom, left, top, right
///     Radial360     bottom, right, top, left
enum class EFillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(EFillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

}  // namespace Lumora
