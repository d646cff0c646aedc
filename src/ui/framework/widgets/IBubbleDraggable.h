// A widget, such as a list, that also receives drags which began on a widget inside it: that one passes them on. So a list scrolls although its
// buttons take drags.
#pragma once

#include "ui/framework/widgets/EventData.h"

namespace engine {
class RectTransform;
}

namespace Lumora {

class IBubbleDraggable {
public:
    virtual ~IBubbleDraggable() = default;
    virtual engine::RectTransform* GetRectTransform() const = 0;
    virtual void OnBubbleInitDrag(FPointerEventData& eventData) = 0;
    virtual void OnBubbleBeginDrag(FPointerEventData& eventData) = 0;
    virtual void OnBubbleEndDrag(FPointerEventData& eventData) = 0;
    virtual void OnBubbleDrag(FPointerEventData& eventData) = 0;
};

}  // namespace Lumora
