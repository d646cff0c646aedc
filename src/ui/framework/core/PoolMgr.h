// Where pooled objects of the interface wait, and how all pools are emptied at once.
#pragma once

#include "engine/base/Callback.h"

namespace engine {
class Object;
}

namespace Lumora {

class PoolMgr {
public:
    /// "Lumora_Pool", below the framework's root; inactive things and their parts wait there.
    static engine::Object& Pool();

    /// For services that pool objects: called when everything is emptied. Once, however often it is registered.
    static void Register(const engine::Callback<>& onClear);
    static void UnRegister(const engine::Callback<>& onClear);
    /// The registered services in their order, then the pools of lists.
    static void Clear();

    /// By the pools of lists, each when it is made; they live as long as the process.
    static bool RegisterPool(void (*clear)());
};

}  // namespace Lumora
