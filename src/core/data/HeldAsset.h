// An asset that is there for the whole program, once it was asked for.
#pragma once

#include "engine/scene/Assets.h"

namespace Vantorel {

/// One for each type. An empty one when it is broken; the log says why.
template <class T>
const T& HeldAsset(const char* path) {
    static engine::AssetRef<T> held;
    if (!held) held = engine::Load<T>(path);
    static const T EMPTY;
    return held ? *held : EMPTY;
}

}  // namespace Vantorel
