#include "engine/text/FloatingNumber.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/scene/Time.h"
#include "engine/text/TextRenderer.h"

namespace engine {

REGISTER_COMPONENT(FloatingNumber)

namespace {

/// Hidden numbers by template.
std::unordered_map<int32_t, std::vector<Ref<FloatingNumber>>> pools;

FloatingNumber& MakeHidden(const Template& looks) {
    Object& object = Copy(looks);
    object.SetActive(false);
    return object.GetOrAdd<FloatingNumber>();
}

}  // namespace

void FloatingNumber::Prewarm(const Template& looks, int count) {
    auto& pool = pools[looks.InstanceId()];
    std::erase_if(pool, [](const auto& number) { return !number; });
    while (static_cast<int>(pool.size()) < count) pool.emplace_back(&MakeHidden(looks));
}

void FloatingNumber::DropPools() { pools.clear(); }

FloatingNumber& FloatingNumber::Spawn(const Template& looks, const std::string& text, Vector3 position, float scale, int order) {
    auto& pool = pools[looks.InstanceId()];
    FloatingNumber* number = nullptr;
    while (!number && !pool.empty()) {  // numbers in the pool are destroyed with their scene
        number = pool.back().Get();
        pool.pop_back();
    }
    if (!number) number = &MakeHidden(looks);
    number->pool_ = looks.InstanceId();
    number->Begin(text, position, scale, order);
    return *number;
}

void FloatingNumber::Begin(const std::string& text, Vector3 position, float size, int order) {
    if (!text_) text_ = GetObject().GetInChildren<TextRenderer>(Inactive::Included);
    if (text_) {
        text_->SetText(text);
        text_->order = order;
    }
    about = 0;
    ignoresSlowMotion = false;
    age_ = 0;
    size_ = size;
    start_ = position;
    way_ = {LooksRandom().Range(-spread, spread), rise};
    Show(0);
    GetObject().SetActive(true);
}

void FloatingNumber::Show(float share) {
    float eased = 1 - (1 - share) * (1 - share);
    GetTransform().SetPosition(start_ + way_ * eased);
    float size = size_ * (scale.keys.empty() ? 1 : scale.Evaluate(share));
    GetTransform().SetLocalScale({size, size, 1});
    if (text_ && !opacity.keys.empty()) text_->SetOpacity(opacity.Evaluate(share));
}

void FloatingNumber::OnFrame() {
    age_ += ignoresSlowMotion && Time::Scale() > 0 ? Time::UnscaledDelta() : Time::Delta();
    Show(std::min(age_ / seconds, 1.0f));
    if (age_ >= seconds) End();
}

void FloatingNumber::End() {
    if (!GetObject().IsActiveSelf()) return;  // it lies in the pool already
    GetObject().SetActive(false);
    pools[pool_].emplace_back(this);
}

}  // namespace engine
