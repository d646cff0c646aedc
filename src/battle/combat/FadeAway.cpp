#include "battle/combat/FadeAway.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(FadeAway)

void FadeAway::OnEnabled() {
    if (!size_) size_ = GetTransform().LocalScale();
    age_ = 0;
    OnFrame();
}

void FadeAway::OnFrame() {
    float share = std::min(age_ / seconds, 1.0f);
    age_ += engine::Time::Delta();
    GetTransform().SetLocalScale({size_->x * engine::Lerp(1, width, share), size_->y, size_->z});
    GetObject().Get<engine::SpriteRenderer>()->color.a = 1 - share * share;
}

}  // namespace Vantorel
