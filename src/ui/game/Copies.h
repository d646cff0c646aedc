// What a panel shows several times lies in its template once, hidden. These are the copies of it.
#pragma once

#include <vector>

#include "engine/scene/Object.h"
#include "ui/framework/core/Utils.h"
#include "ui/framework/widgets/UWidget.h"

namespace Vantorel {

/// Shown; beside its source, unless it gets another parent.
template <class T>
T& CopyOf(T& source, engine::Object* parent = nullptr) {
    T& copy = dynamic_cast<T&>(*Lumora::Utils::InstantiateWidget(&source, parent ? parent : source.GetObject().Parent()));
    copy.SetActive(true);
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
