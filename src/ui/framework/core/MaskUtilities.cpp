#include "ui/framework/core/MaskUtilities.h"

#include "engine/canvas/Canvas.h"
#include "engine/scene/Object.h"

using engine::Canvas, engine::Object;

namespace Lumora {

bool MaskUtilities::Raycast(const Object& target, engine::Vector2 screenPoint, const engine::Camera* eventCamera) {
    for (const Object* object = &target; object; object = object->Parent()) {
        bool isLast = false;
        for (engine::Component* component : object->Components()) {
            if (auto* canvas = dynamic_cast<Canvas*>(component)) isLast |= canvas->overridesSorting;
            auto* filter = dynamic_cast<IRaycastFilter*>(component);
            if (filter && !filter->IsRaycastLocationValid(screenPoint, eventCamera)) return false;
        }
        if (isLast) break;
    }
    return true;
}

Object* MaskUtilities::FindRootSortOverrideCanvas(const Object& start) {
    Object* outermost = nullptr;
    for (const Object* object = &start; object; object = object->Parent()) {
        auto* canvas = object->Get<Canvas>();
        if (!canvas || !canvas->IsActiveAndEnabled()) continue;
        outermost = &canvas->GetObject();
        if (canvas->overridesSorting) break;
    }
    return outermost;
}

bool MaskUtilities::IsDescendantOrSelf(const Object* father, const Object* child) { return father && child && child->IsChildOf(*father); }

}  // namespace Lumora
