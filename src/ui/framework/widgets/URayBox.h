// An invisible area that takes touches.
#pragma once

#include "ui/framework/widgets/URaycastableWidget.h"

namespace Lumora {

enum class EPolygunType {
    Rect,
    Circle,   ///< the largest one in the middle
    Diamond,  ///< through the middles of the edges
    Custom,   ///< through `customPoints`
};
ENUM_NAMES(EPolygunType, Rect, Circle, Diamond, Custom)

class URayBox final : public URaycastableWidget {
public:
    bool maskable = true;  ///< masks above it also cut off its touches
    EPolygunType polygunType = EPolygunType::Rect;
    std::vector<Vector2> customPoints{{-50, 0}, {0, 50}, {50, 0}, {0, -50}};  ///< from the middle

    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(URaycastableWidget, maskable, polygunType, customPoints)
};

}  // namespace Lumora
