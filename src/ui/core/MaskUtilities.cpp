#include "ui/core/MaskUtilities.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/scene/Object.h"
#include "ui/core/ListPool.h"
#include "ui/widgets/UWidget.h"

using engine::Canvas, engine::Object;

namespace Lumora {

namespace {

/// Calls `recalculate` for every drawable below a mask. Works with references, because the calls may destroy widgets.
void Notify(const engine::Component& mask, void (IMaskable::*recalculate)()) {
    auto below = ListPool<Ref<UWidget>>::Get();
    for (UWidget* widget : mask.GetObject().GetAllInChildren<UWidget>(engine::Inactive::Included))
        if (&widget->GetObject() != &mask.GetObject()) below->push_back(widget);
    for (const Ref<UWidget>& widget : below)
        if (auto* maskable = dynamic_cast<IMaskable*>(widget.Get()); maskable && widget->SupportsRebuild()) (maskable->*recalculate)();
}

const Canvas* SortingCanvas(const Object& object) {
    auto* canvas = object.Get<Canvas>();
    return canvas && canvas->IsActiveAndEnabled() && canvas->overridesSorting ? canvas : nullptr;
}

/// Returns the rectangle mask on an object. Null if there is none, or if it is off.
IRectMask* RectMaskOn(const Object& object) {
    auto* widget = object.Get<UWidget>();
    return widget && widget->SupportsRebuild() ? dynamic_cast<IRectMask*>(widget) : nullptr;
}

}  // namespace

void MaskUtilities::Notify2DMaskStateChanged(const engine::Component& mask) { Notify(mask, &IMaskable::RecalculateClipping); }
void MaskUtilities::NotifyStencilStateChanged(const engine::Component& mask) { Notify(mask, &IMaskable::RecalculateMasking); }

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

MaskUtilities::MaskInfo MaskUtilities::GetAllMaskInfo(const Object& object, const Object* stopAfter) {
    MaskInfo info;
    if (&object == stopAfter) return info;  // masks above this canvas don't count
    for (const Object* above = object.Parent(); above; above = above->Parent()) {
        auto* widget = above->Get<UWidget>();
        if (widget && widget->SupportsRebuild()) {
            if (dynamic_cast<IStencilMask*>(widget)) {
                auto* soft = dynamic_cast<ISoftMask*>(widget);
                const bool isHole = soft && soft->Inverse();
                ++info.stencil;
                info.stencilMarks = info.stencilMarks << 1 | !isHole;
                if (soft) {
                    ++info.softStencil;
                    info.softHoles = info.softHoles << 1 | isHole;
                    if (!info.softMask) info.softMask = soft;
                }
            } else if (!info.roundMask) {
                info.roundMask = dynamic_cast<IRoundMask*>(widget);
            }
        }
        if (above == stopAfter) break;
    }
    return info;
}

IRectMask* MaskUtilities::GetRectMaskForClippable(const Object& clippable) {
    for (const Object* object = &clippable; object; object = object->Parent()) {
        if (object != &clippable)
            if (IRectMask* mask = RectMaskOn(*object)) return mask;
        if (SortingCanvas(*object)) return nullptr;
    }
    return nullptr;
}

void MaskUtilities::GetRectMasksForClip(const Object& clipper, std::vector<IRectMask*>& masks) {
    masks.clear();
    for (const Object* object = &clipper; object; object = object->Parent()) {
        if (IRectMask* mask = RectMaskOn(*object)) masks.push_back(mask);
        if (SortingCanvas(*object)) break;
    }
    std::reverse(masks.begin(), masks.end());
}

bool MaskUtilities::IsDescendantOrSelf(const Object* father, const Object* child) { return father && child && child->IsChildOf(*father); }

}  // namespace Lumora
