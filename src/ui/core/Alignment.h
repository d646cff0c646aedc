// The two axes of the UI, and the alignments along each axis.
#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Math.h"

namespace Lumora {

enum class EAxis { Horizontal, Vertical };
ENUM_NAMES(EAxis, Horizontal, Vertical)

inline float Along(const engine::Vector2& v, EAxis axis) { return axis == EAxis::Horizontal ? v.x : v.y; }
inline float& Along(engine::Vector2& v, EAxis axis) { return axis == EAxis::Horizontal ? v.x : v.y; }

enum class EHorizontalAlignment { Left, Center, Right, Fill };
ENUM_NAMES(EHorizontalAlignment, Left, Center, Right, Fill)

enum class EVerticalAlignment { Top, Middle, Bottom, Fill };
ENUM_NAMES(EVerticalAlignment, Top, Middle, Bottom, Fill)

}  // namespace Lumora
