// Copies of template parts. A part that a panel shows several times, such as the row of a list, is in the panel's template once, hidden. These
// functions make visible copies of it and remove them.
#pragma once

#include <vector>

#include "engine/scene/Object.h"
#include "ui/core/Utils.h"
#include "ui/widgets/UWidget.h"

namespace Vantorel {

/// Returns a new, visible copy of the widget `source`. Touches pass through the copy itself, but can hit the widgets inside it. `parent`: the object
/// that gets the copy; null means the parent of `source`.
template <class T>
T& CopyOf(T& source, engine::Object* parent = nullptr) {
    T& copy = dynamic_cast<T&>(*Lumora::Utils::InstantiateWidget(&source, parent ? parent : source.GetObject().Parent()));
    copy.SetVisibility(Lumora::EVisibility::SelfHitTestInvisible);
    return copy;
}

template <class T>
void DestroyAll(std::vector<engine::Ref<T>>& copies) {
    for (const engine::Ref<T>& copy : copies)
        if (copy) copy->DestroySafely();
    copies.clear();
}

}  // namespace Vantorel
