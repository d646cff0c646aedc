// An invisible area that takes touches.
#pragma once

#include "ui/widgets/URaycastableWidget.h"

namespace Lumora {

enum class EPolygunType {
    Rect,
    Circle,   ///< the largest circle that fits into the rectangle, in its middle
    Diamond,  ///< its corners are the middles of the rectangle's sides
    Custom,   ///< its corners are `customPoints`
};
ENUM_NAMES(EPolygunType, Rect, Circle, Diamond, Custom)

class URayBox final : public URaycastableWidget {
public:
    bool maskable = true;  ///< true: touches don't hit the parts that a mask on an ancestor cuts off
    EPolygunType polygunType = EPolygunType::Rect;
    std::vector<Vector2> customPoints{{-50, 0}, {0, 50}, {50, 0}, {0, -50}};  ///< corners for `EPolygunType::Custom`, from the rectangle's middle

    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(URaycastableWidget, maskable, polygunType, customPoints)
};

}  // namespace Lumora
