// The interface of widgets, such as lists, that can take over drags from the buttons inside them. A button that gets a drag can pass it on to the
// nearest such widget above it, so that the list scrolls.
#pragma once

#include "ui/widgets/EventData.h"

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
