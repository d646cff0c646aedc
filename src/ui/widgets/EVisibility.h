// Whether a widget is drawn, whether touches can hit it, and whether layouts leave space for it. Some values also apply to everything inside the
// widget.
#pragma once

#include "engine/base/Enum.h"

namespace Lumora {

/// Whether a widget is drawn and can be touched. Each widget has one value. `UWidget::ActualVisibility` combines the values of the widget and
/// all its ancestors with bitwise OR.
enum class EVisibility {
    Visible = 1,                ///< drawn; touches can hit it unless it is fully transparent
    Collapsed = 2,              ///< neither drawn nor hit, like everything inside it; layouts leave no space for it
    Hidden = 4,                 ///< neither drawn nor hit, like everything inside it; layouts still leave space for it
    HitTestInvisible = 8,       ///< drawn; touches pass through it and through everything inside it
    SelfHitTestInvisible = 16,  ///< drawn; touches pass through it, but can hit the widgets inside it
};
ENUM_NAMES(EVisibility, Visible, Collapsed, Hidden, HitTestInvisible, SelfHitTestInvisible)
ENUM_FLAGS(EVisibility)

/// A widget isn't drawn if it or one of its ancestors has one of these values.
constexpr EVisibility INVISIBLE = EVisibility::Collapsed | EVisibility::Hidden;
/// Touches hit neither a widget nor anything inside it if it or one of its ancestors has one of these values.
constexpr EVisibility UNTOUCHABLE = INVISIBLE | EVisibility::HitTestInvisible;

}  // namespace Lumora
