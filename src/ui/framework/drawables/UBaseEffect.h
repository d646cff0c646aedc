// The base of effects: components that change the shape of the drawable beside them, each what the one before has left.
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/core/VertexHelper.h"
#include "ui/framework/drawables/UGraphic.h"

namespace Lumora {

class UBaseEffect : public engine::Component, public IMeshModifier {
public:
    using Vector2 = engine::Vector2;

    /// Null when there is none on its object.
    UGraphic* Graphic() const { return GetObject().Get<UGraphic>(); }

    void OnEnabled() override { MarkDirty(); }
    void OnDisabled() override { MarkDirty(); }
    void OnAnimationWrote() override { MarkDirty(); }

    FIELDS()

protected:
    /// The drawable is built anew, with or without this effect.
    void MarkDirty() {
        if (Graphic()) Graphic()->SetVerticesDirty();
    }
};

}  // namespace Lumora
