#include "panels/meta/ElementRing.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace Vantorel {

REGISTER_COMPONENT(ElementRing)

void ElementRing::Show(ElementType element) {
    const Sign* sign = signs.Find(element);
    GetObject().SetActive(sign != nullptr);
    if (!sign) return;
    passed_ = 0;
    for (auto* picture : GetObject().GetAllInChildren<engine::SpriteRenderer>()) {
        picture->sprite = sign->sprite;
        picture->color = sign->color;
    }
    OnFrame();
}

void ElementRing::OnFrame() {
    constexpr float SPEED = 1.6f, GROWS = 0.4f, NEARER = 0.25f;
    passed_ += engine::Time::Delta();
    float size = std::min(passed_ / GROWS, 1.0f);
    std::vector<engine::SpriteRenderer*> pictures = GetObject().GetAllInChildren<engine::SpriteRenderer>();
    for (size_t i = 0; i < pictures.size(); ++i) {
        float angle = SPEED * passed_ + 2 * engine::PI * static_cast<float>(i) / static_cast<float>(pictures.size());
        float x = std::cos(angle), y = std::sin(angle), scale = size * (1 - NEARER * y);
        pictures[i]->order = y > 0 ? orderBehind : orderBefore;
        pictures[i]->GetTransform().SetLocalPosition({radius.x * x * size, radius.y * y * size});
        pictures[i]->GetTransform().SetLocalScale({scale, scale, 1});
    }
}

}  // namespace Vantorel
