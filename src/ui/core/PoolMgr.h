// The parent of UI objects that are shared or pooled and not in use, and a way to empty all pools together.
#pragma once

#include "engine/base/Callback.h"

namespace engine {
class Object;
}

namespace Lumora {

class PoolMgr {
public:
    /// Returns the object "Lumora_Pool", which survives scene changes. It is the parent of notification badges and of each `SharedLayer` while they
    /// aren't in use. Unused items of a container stay in the container.
    static engine::Object& Pool();

    /// Registers a callback that empties a pool, for `Clear` to call. Registering the same one again changes nothing.
    static void Register(const engine::Callback<>& onClear);
    static void UnRegister(const engine::Callback<>& onClear);
    /// Empties all pools: calls the registered callbacks in the order of their registration, then empties each `ListPool`.
    static void Clear();

    /// Called by each `ListPool` when it is created, so that `Clear` empties it, too. There is no way to unregister, because these pools live as long
    /// as the process.
    static bool RegisterPool(void (*clear)());
};

}  // namespace Lumora
