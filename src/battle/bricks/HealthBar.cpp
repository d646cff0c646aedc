#include "battle/bricks/HealthBar.h"

#include "engine/scene/Object.h"

namespace Vantorel {

REGISTER_COMPONENT(HealthBar)

void HealthBar::OnCreated() { fill = GetObject().FindChild("Fill")->Get<engine::SpriteRenderer>(); }

void HealthBar::SetValue(float value) {
    value_ = engine::Clamp01(value);
    fill->size.x = value_;
    fill->GetTransform().SetLocalPosition({(value_ - 1) / 2, 0, 0});  // it shrinks to the left
}

}  // namespace Vantorel
