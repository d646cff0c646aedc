// Loads an asset at its first use and keeps it until the program ends.
#pragma once

#include "engine/scene/Assets.h"

namespace Vantorel {

/// Use only one path for each type: later calls return the first asset. Returns an empty asset, with an error in the log, if it can't be loaded.
template <class T>
const T& HeldAsset(const char* path) {
    static engine::AssetRef<T> held;
    if (!held) held = engine::Load<T>(path);
    static const T EMPTY;
    return held ? *held : EMPTY;
}

}  // namespace Vantorel
