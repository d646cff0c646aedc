// Loads the only asset of a type, such as the table of all bricks, when it is first used, and keeps it until the program ends.
#pragma once

#include "engine/scene/Assets.h"

namespace Vantorel {

/// Returns the asset of type `T`, which the first call loads from `path`. Only one asset is held for each type, so always pass the same path for a
/// type. If the asset can't be loaded, logs an error and returns an empty one.
template <class T>
const T& HeldAsset(const char* path) {
    static engine::AssetRef<T> held;
    if (!held) held = engine::Load<T>(path);
    static const T EMPTY;
    return held ? *held : EMPTY;
}

}  // namespace Vantorel
