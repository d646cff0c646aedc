// Small pictures, the signs of an element such as fire, that circle around a character. They are this object's children.
#pragma once

#include "core/GameTypes.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"

namespace Vantorel {

class ElementRing final : public engine::Component {
public:
    struct Sign {
        engine::AssetRef<engine::Sprite> sprite;
        engine::Color color;
        FIELDS(sprite, color)
    };
    engine::OrderedMap<ElementType, Sign> signs;
    engine::Vector2 radius{1, 0.3f};
    /// Drawing order of the circling pictures while they are behind the character, and while they are in front of it.
    int orderBehind = 0, orderBefore = 0;

    /// Shows the pictures of this element. Hides the ring if the element has none.
    void Show(ElementType element);

    void OnFrame() override;

    FIELDS(signs, radius, orderBehind, orderBefore)

private:
    float passed_ = 0;
};

}  // namespace Vantorel
