// Whether a widget is drawn, whether touches can hit it, and which of this also applies to everything inside it.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

/// Whether a widget is drawn and can be touched. Each widget has one of these values; `UWidget::ActualVisibility` combines it as flags with those of
/// all widgets above.
enum class EVisibility {
    Visible = 1,                ///< drawn, and hit by touches unless it is fully transparent
    Collapsed = 2,              ///< neither drawn nor hit, like everything inside it; layouts close the gap
    Hidden = 4,                 ///< neither drawn nor hit, like everything inside it; layouts keep its place free
    HitTestInvisible = 8,       ///< drawn, but touches pass through it and all inside it
    SelfHitTestInvisible = 16,  ///< drawn; touches pass through it alone
};
ENUM_NAMES(EVisibility, Visible, Collapsed, Hidden, HitTestInvisible, SelfHitTestInvisible)
ENUM_FLAGS(EVisibility)

}  // namespace Lumora
