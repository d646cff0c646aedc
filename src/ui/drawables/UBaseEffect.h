// The base class of effects: components that change the mesh of the drawable on the same object. Several effects change it one after the other, in
// the order of the components.
#pragma once

#include "engine/scene/Object.h"
#include "ui/core/VertexHelper.h"
#include "ui/drawables/UGraphic.h"

namespace Lumora {

class UBaseEffect : public engine::Component, public IMeshModifier {
public:
    using Vector2 = engine::Vector2;

    /// Returns the drawable on the same object; null if there is none.
    UGraphic* Graphic() const { return GetObject().Get<UGraphic>(); }

    void OnEnabled() override { MarkDirty(); }
    void OnDisabled() override { MarkDirty(); }
    void OnAnimationWrote() override { MarkDirty(); }

    FIELDS()

protected:
    /// Asks the drawable to rebuild its mesh.
    void MarkDirty() {
        if (Graphic()) Graphic()->SetVerticesDirty();
    }
};

}  // namespace Lumora
