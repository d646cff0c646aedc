// How a button that can be dragged shares its drags with a list around it that the player can scroll.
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
    BeforeLongPress,  ///< it moves, unless the press was long: then it only tells of the drag
    AfterLongPress,   ///< it moves after a long press; else the list scrolls
    VerticalDrag,     ///< it moves when the drag begins upright; else the list scrolls
    HorizontalDrag,
    VerticalBound,    ///< the list scrolls until the pointer leaves it above or below; then the button moves
    HorizontalBound,
};
ENUM_NAMES(EDragMode, Always, BeforeLongPress, AfterLongPress, VerticalDrag, HorizontalDrag, VerticalBound, HorizontalBound)

class ButtonDrag {
public:
    EDragMode dragMode = EDragMode::Always;
    bool forceDragBubble = false;  ///< in the two modes of a direction: the list scrolls in any case

    bool IsBubbleDragging() const { return isBubbleDragging_; }        ///< the list has the drag
    bool IsLongPressDragging() const { return isLongPressDragging_; }  ///< it began during a long press

    /// The nearest widget above that takes over drags; null when there is none.
    static IBubbleDraggable* FindBubbleWidget(const UWidget& widget);

    FIELDS(dragMode, forceDragBubble)

private:
    friend class UButton;
    bool IsOutsideParent(const engine::Vector3& place) const;
    bool IsOwnDirection(engine::Vector2 motion) const;

    bool isBubbleDragging_ = false, isLongPressDragging_ = false;
    engine::Vector2 initPosition_;  ///< of the pointer, in pixels
    engine::Ref<IBubbleDraggable> parent_;
};

}  // namespace Lumora
