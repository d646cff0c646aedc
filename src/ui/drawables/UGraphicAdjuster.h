// Scales and moves the mesh of the drawable on the same object. The rectangle stays as it is.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UGraphicAdjuster final : public UBaseEffect {
public:
    Vector2 Scale() const { return scale_; }  ///< scale of the mesh around the pivot of the rectangle
    /// Does nothing if one of the values is negative.
    void SetScale(Vector2 scale);
    const engine::Vector3& PosAdjustment() const { return posAdjustment_; }
    void SetPosAdjustment(const engine::Vector3& way);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, scale_, posAdjustment_)

private:
    Vector2 scale_{1, 1};
    engine::Vector3 posAdjustment_;
};

}  // namespace Lumora
