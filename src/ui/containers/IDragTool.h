// The interface of the tools to which a container passes its drag events: the scroll tools (UBaseScrollTool.h) and URotateTool.h.
#pragma once

#include "ui/widgets/EventData.h"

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
