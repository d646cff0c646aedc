// A container's setting for the popups that its items open. If `active`, such a popup stands beside the container instead of the item. Popups that
// are fixed on the screen keep their place.
#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "ui/core/Alignment.h"
#include "ui/core/FText.h"

namespace Lumora {

class UComponent;
class UWidget;

enum class EDirection { Up = 1, Down = 2, Left = 4, Right = 8 };
ENUM_NAMES(EDirection, Up, Down, Left, Right)

/// The anchors and the pivot that place a popup beside its parent widget, on one side.
struct FPopupPlace {
    engine::Vector2 anchorMin, anchorMax, pivot;
    engine::Vector2 away;  ///< the direction in which the popup lies, seen from its parent widget; a unit vector
    FText page;  ///< "up", "down", "left" or "right": the state for the popup's `FController` "direction"

    FPopupPlace(EDirection side, EHorizontalAlignment horizontal, EVerticalAlignment vertical);
};

struct UParentPopupTool {
    bool active = false;
    EDirection popupDirection = EDirection::Left;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    engine::Vector2 offset;
    /// `blockRaycast`: while a popup is open, touches outside of it don't reach the widgets below. `forceStayHierarchy`: the popup moves, scales and
    /// fades with the container. While `active` is true, they replace the settings with the same names in `FPopupSetting`.
    bool blockRaycast = false, forceStayHierarchy = false;
    FIELDS(active, popupDirection, horizontalAlignment, verticalAlignment, offset, blockRaycast, forceStayHierarchy)

    engine::Ref<UWidget> widget;  ///< the container whose items open the popups
    void SetRect(UComponent& popup) const;  ///< makes the popup a child of the container, and places it beside the container
};

}  // namespace Lumora
