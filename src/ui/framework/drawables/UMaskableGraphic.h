// Something drawn that masks above it cut off, and whose touches they refuse.
#pragma once

#include "ui/framework/drawables/UGraphic.h"

namespace Lumora {

class UMaskableGraphic : public UGraphic {
public:
    bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(UGraphic)
};

}  // namespace Lumora
