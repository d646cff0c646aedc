#include "ui/containers/UCentralList.h"

#include "engine/scene/ClassRegistry.h"

namespace Lumora {

REGISTER_COMPONENT(UCentralList)

void UCentralList::ListFields(engine::FieldList& list) {
    MiddleList::ListFields(list);
    list.Add("scrollTool_", scrollTool_);
}

void UCentralList::OnContainerInit() {
    layoutTool_.useCenterOffset = true;
    MiddleList::OnContainerInit();
}

}  // namespace Lumora
