// The two axes of the interface, and where things stand along them.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

enum class EAxis { Horizontal, Vertical };
ENUM_NAMES(EAxis, Horizontal, Vertical)

enum class EHorizontalAlignment { Left, Center, Right, Fill };
ENUM_NAMES(EHorizontalAlignment, Left, Center, Right, Fill)

enum class EVerticalAlignment { Top, Middle, Bottom, Fill };
ENUM_NAMES(EVerticalAlignment, Top, Middle, Bottom, Fill)

}  // namespace Lumora
