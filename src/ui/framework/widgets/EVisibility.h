// What a widget lets through: its looks, its hits, and those of everything inside it.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

/// A widget has one of these; what it inherits is the union of all above it.
enum class EVisibility {
    Visible = 1,                ///< drawn, and hit by touches unless it is fully transparent
    Collapsed = 2,              ///< neither, with all inside it; layouts close the gap
    Hidden = 4,                 ///< neither, with all inside it; layouts keep its place
    HitTestInvisible = 8,       ///< drawn, but touches pass through it and all inside it
    SelfHitTestInvisible = 16,  ///< drawn; touches pass through it alone
};
ENUM_NAMES(EVisibility, Visible, Collapsed, Hidden, HitTestInvisible, SelfHitTestInvisible)
ENUM_FLAGS(EVisibility)

}  // namespace Lumora
