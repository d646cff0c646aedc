// Decides whether a drag on a button moves the button, or scrolls the list around it.
//
//     { "UButton": { "draggable": true, "dragMode": "AfterLongPress", "enabledLongPress": true, "useParentBounds": false } }
#pragma once

#include "engine/base/Fields.h"
#include "ui/framework/widgets/IBubbleDraggable.h"

namespace Lumora {

class UButton;
class UWidget;

enum class EDragMode {
    Always,           ///< the button moves
    BeforeLongPress,  ///< the button moves; after a long press it doesn't, and only raises the drag events
    AfterLongPress,   ///< the button moves after a long press; else the list scrolls
    VerticalDrag,     ///< the button moves if the drag begins vertically; else the list scrolls
    HorizontalDrag,  ///< the same, horizontally
    VerticalBound,    ///< the list scrolls until the pointer leaves it above or below; then the button moves
    HorizontalBound,  ///< the same, to the left or right
};
ENUM_NAMES(EDragMode, Always, BeforeLongPress, AfterLongPress, VerticalDrag, HorizontalDrag, VerticalBound, HorizontalBound)

class ButtonDrag {
public:
    EDragMode dragMode = EDragMode::Always;
    bool forceDragBubble = false;  ///< with `VerticalDrag` and `HorizontalDrag`: the list scrolls even if the button moves

    bool IsBubbleDragging() const { return isBubbleDragging_; }        ///< the present drag scrolls the list
    bool IsLongPressDragging() const { return isLongPressDragging_; }  ///< the present drag began during a long press

    /// The nearest widget above that takes over drags; null when there is none.
    static IBubbleDraggable* FindBubbleWidget(const UWidget& widget);

    FIELDS(dragMode, forceDragBubble)

private:
    friend class UButton;
    bool IsOutsideParent(const engine::Vector3& place) const;
    bool IsOwnDirection(engine::Vector2 motion) const;

    bool isBubbleDragging_ = false, isLongPressDragging_ = false;
    engine::Vector2 initPosition_;  ///< where the pointer went down, in pixels
    engine::Ref<IBubbleDraggable> parent_;  ///< the list around the button
};

}  // namespace Lumora
