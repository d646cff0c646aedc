#include "battle/PoolManager.h"

#include <algorithm>

#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(PoolManager)
REGISTER_DATA_ASSET(ObjPoolSelfSetting)

engine::Object& ObjPool::Pop(engine::Object* parent) {
    if (free_.empty()) Add(1);
    engine::Object& object = *free_.back();
    free_.pop_back();
    if (parent) object.SetParent(parent, engine::Place::KeepLocal);
    object.SetActive(true);
    return object;
}

void ObjPool::Push(engine::Object& object) {
    engine::Ref<engine::Object> pushed(&object);
    if (std::ranges::find(free_, pushed) != free_.end()) return;
    object.SetActive(false);
    object.SetParent(home_.Get(), engine::Place::KeepLocal);
    free_.push_back(pushed);
}

void ObjPool::PushAll() {
    auto children = home_->Children();
    for (engine::Object* child : children)
        if (child->IsActiveSelf()) Push(*child);
}

void ObjPool::Add(int count) {
    for (; count > 0; --count, ++size_) {
        engine::Object& copy = engine::Copy(*template_, home_.Get());
        copy.SetActive(false);
        free_.push_back(&copy);
    }
}

void PoolManager::OnCreated() {
    Singleton::OnCreated();
    if (auto* setting = engine::Load<ObjPoolSelfSetting>("Data/ObjPoolSelfSetting"))
        for (const auto& planned : setting->poolCnt)
            if (planned.prefab) unfilled_.emplace_back(planned.prefab, planned.count);
}

ObjPool& PoolManager::GetPool(const engine::Template& source) {
    std::unique_ptr<ObjPool>& pool = pools_[&source];
    if (!pool) pool = std::make_unique<ObjPool>(source, engine::MakeObject(source.Path(), &GetObject()));
    return *pool;
}

void PoolManager::Init() {
    for (auto& [source, pool] : pools_) pool->PushAll();
}

void PoolManager::OnLateFrame() {
    constexpr float QUICK_FRAME = 0.025f;
    if (unfilled_.empty() || engine::Time::UnscaledDelta() >= QUICK_FRAME) return;
    auto& [source, planned] = unfilled_.back();
    ObjPool& pool = GetPool(*source);
    if (pool.Size() < planned) pool.Add(1);
    else unfilled_.pop_back();
}

}  // namespace Vantorel
