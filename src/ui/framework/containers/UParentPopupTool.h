// Lets a container place the popups of its items beside itself, not beside the item.
#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "ui/framework/core/Alignment.h"
#include "ui/framework/core/FText.h"

namespace Lumora {

class UComponent;
class UWidget;

enum class EDirection { Up = 1, Down = 2, Left = 4, Right = 8 };
ENUM_NAMES(EDirection, Up, Down, Left, Right)

/// The anchors and the pivot that place a popup beside a rectangle, on one of its sides.
struct FPopupPlace {
    engine::Vector2 anchorMin, anchorMax, pivot;
    engine::Vector2 away;  ///< the direction from the rectangle to the popup
    FText page;  ///< the page to which the popup's controller "direction" turns when the popup stands on this side

    FPopupPlace(EDirection side, EHorizontalAlignment horizontal, EVerticalAlignment vertical);
};

struct UParentPopupTool {
    bool active = false;
    EDirection popupDirection = EDirection::Left;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    engine::Vector2 offset;
    bool blockRaycast = false, forceStayHierarchy = false;  ///< used instead of the settings with the same names in the popup's own `FPopupSetting`
    FIELDS(active, popupDirection, horizontalAlignment, verticalAlignment, offset, blockRaycast, forceStayHierarchy)

    engine::Ref<UWidget> widget;  ///< the container whose items open the popups
    void SetRect(UComponent& popup) const;  ///< makes the popup a child of the container, and places it beside the container
};

}  // namespace Lumora
