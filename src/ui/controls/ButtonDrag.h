// Decides whether a drag on a button moves the button, or scrolls the list around it.
//
//     { "UButton": { "draggable": true, "dragMode": "AfterLongPress", "enabledLongPress": true, "useParentBounds": false } }
#pragma once

#include "engine/base/Fields.h"
#include "ui/widgets/IBubbleDraggable.h"

namespace Lumora {

class UButton;
class UWidget;

/// Which drags move a draggable button. The others scroll the list around it.
enum class EDragMode {
    Always,  ///< a drag moves the button
    BeforeLongPress,  ///< a drag moves the button; but if it begins during a long press, it only raises the drag events
    AfterLongPress,  ///< a drag that begins during a long press moves the button, any other scrolls the list
    VerticalDrag,  ///< a drag that begins vertically moves the button, any other scrolls the list
    HorizontalDrag,  ///< a drag that begins horizontally moves the button, any other scrolls the list
    VerticalBound,  ///< a drag scrolls the list; once the pointer has left the list above or below, the drag moves the button
    HorizontalBound,  ///< a drag scrolls the list; once the pointer has left the list to the left or right, the drag moves the button
};
ENUM_NAMES(EDragMode, Always, BeforeLongPress, AfterLongPress, VerticalDrag, HorizontalDrag, VerticalBound, HorizontalBound)

class ButtonDrag {
public:
    EDragMode dragMode = EDragMode::Always;
    /// True: a drag that moves the button also scrolls the list around the button. Only for the modes `VerticalDrag` and `HorizontalDrag`.
    bool forceDragBubble = false;

    bool IsBubbleDragging() const { return isBubbleDragging_; }  ///< true while a drag on this button scrolls the list around it
    bool IsLongPressDragging() const { return isLongPressDragging_; }  ///< true if the present drag began during a long press

    /// Returns the nearest ancestor of `widget` that drags can be passed on to, such as a list, which then scrolls; null if there is none.
    static IBubbleDraggable* FindBubbleWidget(const UWidget& widget);

    FIELDS(dragMode, forceDragBubble)

private:
    friend class UButton;
    bool IsOutsideParent(const engine::Vector3& place) const;
    bool IsOwnDirection(engine::Vector2 motion) const;

    bool isBubbleDragging_ = false, isLongPressDragging_ = false;
    engine::Vector2 initPosition_;  ///< screen position at which the pointer went down, in pixels
    engine::Ref<IBubbleDraggable> parent_;  ///< the list around the button, which drags may scroll
};

}  // namespace Lumora
