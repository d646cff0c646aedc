// What a container hands its drags to.
#pragma once

#include "ui/framework/widgets/EventData.h"

namespace Lumora {

class IDragTool {
public:
    virtual ~IDragTool() = default;
    virtual void OnInitializePotentialDrag(FPointerEventData& eventData) = 0;
    virtual void OnBeginDrag(FPointerEventData& eventData) = 0;
    virtual void OnDrag(FPointerEventData& eventData) = 0;
    virtual void OnEndDrag(FPointerEventData& eventData) = 0;
};

}  // namespace Lumora
