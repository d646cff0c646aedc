// An icon with a count beside it: "x5".
#pragma once

#include <utility>

#include "core/GameTypes.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class CommonIconNum final : public engine::Component {
public:
    engine::Ref<Lumora::UImage> icon;
    engine::Ref<Lumora::UText> num;

    void Init(engine::Sprite* sprite, int count);
    void Init(ItemType type, int count);
    void Init(const std::pair<ItemType, int>& pair) { Init(pair.first, pair.second); }
    void SetColor(const engine::Color& color) { num->SetColor(color); }

    FIELDS(icon, num)
};

}  // namespace Vantorel
