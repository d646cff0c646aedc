#include "battle/PoolManager.h"

#include <algorithm>

#include "core/ProjectSetting.h"
#include "engine/scene/Time.h"
#include "engine/text/FloatingNumber.h"

namespace Vantorel {

REGISTER_COMPONENT(PoolManager)
REGISTER_DATA_ASSET(ObjPoolSelfSetting)

engine::Object& ObjPool::Pop(engine::Object* parent) {
    if (free_.empty()) {
        if (size_ > planned_) planned_ = planned_ * 3 / 2 + 1;
        Add(1);
    }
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

bool ObjPool::FillOne() {
    if (size_ >= planned_) return false;
    Add(1);
    return true;
}

void PoolManager::OnFirstFrame() {
    auto* setting = engine::Load<ObjPoolSelfSetting>("Data/ObjPoolSelfSetting");
    if (!setting) return;
    for (const auto& planned : setting->poolCnt)
        if (planned.prefab) GetPool(*planned.prefab).Plan(planned.count);
    for (const auto& planned : setting->damageNumberCnt)
        if (planned.prefab) engine::FloatingNumber::Prewarm(*planned.prefab, planned.count);
}

ObjPool& PoolManager::GetPool(const engine::Template& source) {
    std::unique_ptr<ObjPool>& pool = pools_[&source];
    if (!pool) {
        pool = std::make_unique<ObjPool>(source, engine::MakeObject(source.Path(), &GetObject()));
        filledInTurn_.push_back(pool.get());
    }
    return *pool;
}

void PoolManager::Init() {
    for (auto& [source, pool] : pools_) pool->PushAll();
}

int PoolManager::CurUse() const {
    int used = 0;
    for (const auto& [source, pool] : pools_) used += pool->InUse();
    return used;
}

EffectQuality PoolManager::FinalQuality() const { return std::min(ProjectSetting::Get().effectQuality, DynamicQuality); }

void PoolManager::OnLateFrame() {
    DynamicQuality = EffectQuality::High;
    constexpr float QUICK_FRAME = 0.025f;
    if (engine::Time::UnscaledDelta() >= QUICK_FRAME) return;
    for (size_t asked = 0; asked < filledInTurn_.size(); ++asked) {
        turn_ = (turn_ + 1) % filledInTurn_.size();
        if (filledInTurn_[turn_]->FillOne()) return;  // one copy a frame
    }
}

}  // namespace Vantorel
