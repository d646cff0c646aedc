// Lets sprites circle around a character: the signs of its element, such as flames for fire. The sprites are children of this object.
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
    /// Drawing order of the circling sprites: `orderBehind` while they are behind the character, `orderBefore` while they are in front of it.
    int orderBehind = 0, orderBefore = 0;

    /// Makes the sprites show the sign of this element. Hides the ring if the element has no sign.
    void Show(ElementType element);

    void OnFrame() override;

    FIELDS(signs, radius, orderBehind, orderBefore)

private:
    float passed_ = 0;
};

}  // namespace Vantorel
