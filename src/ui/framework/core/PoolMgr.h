// The object below which pooled objects of the interface wait, and the way to empty all pools at once.
#pragma once

#include "engine/base/Callback.h"

namespace engine {
class Object;
}

namespace Lumora {

class PoolMgr {
public:
    /// The object "Lumora_Pool", below the framework's root. Pooled objects are its children while they aren't in use.
    static engine::Object& Pool();

    /// Registers a callback that empties a pool; `Clear` calls it. Registering the same one again changes nothing.
    static void Register(const engine::Callback<>& onClear);
    static void UnRegister(const engine::Callback<>& onClear);
    /// Empties all pools: calls the registered callbacks in their order, then empties the pools of lists (`ListPool`).
    static void Clear();

    /// Called by each `ListPool` when it is created, so that `Clear` empties it, too. There is no way to unregister, because these pools live as long
    /// as the process.
    static bool RegisterPool(void (*clear)());
};

}  // namespace Lumora
