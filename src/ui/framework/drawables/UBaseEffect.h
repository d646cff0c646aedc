// The base of effects that change the shape of the drawable beside them.
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/core/VertexHelper.h"
#include "ui/framework/drawables/UGraphic.h"

namespace Lumora {

class UBaseEffect : public engine::Component, public IMeshModifier {
public:
    using Vector2 = engine::Vector2;

    UGraphic* Graphic() const { return GetObject().Get<UGraphic>(); }

    FIELDS()
};

}  // namespace Lumora
