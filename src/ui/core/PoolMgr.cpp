#include "ui/core/PoolMgr.h"

#include <algorithm>

#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "ui/core/Defines.h"
#include "ui/core/Utils.h"

namespace Lumora {

namespace {

engine::Ref<engine::Object> poolRoot;
std::vector<engine::Callback<>> services;
AT_START = engine::RegisterReset([] { services.clear(); });

// Created on first use, because the first pool may be a static variable of another file.
std::vector<void (*)()>& Pools() {
    static std::vector<void (*)()> pools;
    return pools;
}

}  // namespace

engine::Object& PoolMgr::Pool() {
    if (!poolRoot) {
        poolRoot = &Utils::CreateUIObject("Lumora_Pool", &Defines::Root());
        poolRoot->SetLayer(Defines::LAYER_UI);
    }
    return *poolRoot;
}

void PoolMgr::Register(const engine::Callback<>& onClear) {
    if (std::find(services.begin(), services.end(), onClear) == services.end()) services.push_back(onClear);
}

void PoolMgr::UnRegister(const engine::Callback<>& onClear) {
    auto found = std::find(services.begin(), services.end(), onClear);
    if (found != services.end()) services.erase(found);
}

void PoolMgr::Clear() {
    for (const auto& onClear : std::vector(services)) onClear();
    for (auto clear : Pools()) clear();
}

bool PoolMgr::RegisterPool(void (*clear)()) {
    Pools().push_back(clear);
    return true;
}

}  // namespace Lumora
