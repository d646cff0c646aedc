// A setting of a container: if `active`, a popup that one of its items opens stands beside the container, not beside the item. It has no effect on
// the place of popups that are fixed on the screen.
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
    engine::Vector2 away;  ///< unit vector from the rectangle towards the popup
    FText page;  ///< the page (state) of the popup's `FController` "direction" for this side, such as "up"

    FPopupPlace(EDirection side, EHorizontalAlignment horizontal, EVerticalAlignment vertical);
};

struct UParentPopupTool {
    bool active = false;
    EDirection popupDirection = EDirection::Left;
    EHorizontalAlignment horizontalAlignment = EHorizontalAlignment::Left;
    EVerticalAlignment verticalAlignment = EVerticalAlignment::Top;
    engine::Vector2 offset;
    bool blockRaycast = false, forceStayHierarchy = false;  ///< as in `FPopupSetting`, whose values are ignored while `active` is true
    FIELDS(active, popupDirection, horizontalAlignment, verticalAlignment, offset, blockRaycast, forceStayHierarchy)

    engine::Ref<UWidget> widget;  ///< the container whose items open the popups
    void SetRect(UComponent& popup) const;  ///< makes the popup a child of the container, and places it beside the container
};

}  // namespace Lumora
