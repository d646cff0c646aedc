// An invisible area that takes touches.
#pragma once

#include "ui/framework/widgets/URaycastableWidget.h"

namespace Lumora {

enum class EPolygunType {
    Rect,
    Circle,   ///< the largest circle that fits, in the middle
    Diamond,  ///< its corners are the middles of the rectangle's sides
    Custom,   ///< its corners are `customPoints`
};
ENUM_NAMES(EPolygunType, Rect, Circle, Diamond, Custom)

class URayBox final : public URaycastableWidget {
public:
    bool maskable = true;  ///< touches outside the masks above it don't hit it
    EPolygunType polygunType = EPolygunType::Rect;
    std::vector<Vector2> customPoints{{-50, 0}, {0, 50}, {50, 0}, {0, -50}};  ///< relative to the middle of the rectangle

    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(URaycastableWidget, maskable, polygunType, customPoints)
};

}  // namespace Lumora
