// Rotates the picture on the same object within its rectangle, which stays as it is. In a rectangle that isn't square, this also distorts the
// picture. Unless the angle is a multiple of 90 degrees, the corners show what lies beside the picture in its texture.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UUVRotation final : public UBaseEffect {
public:
    float Rotation() const { return rotation_; }  ///< in degrees, clockwise
    void SetRotation(float degrees);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, rotation_)

private:
    float rotation_ = 0;
};

}  // namespace Lumora
