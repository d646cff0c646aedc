// Rotates the picture on the same object, but not its rectangle.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UUVRotation final : public UBaseEffect {
public:
    float Rotation() const { return rotation_; }  ///< in degrees
    void SetRotation(float degrees);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, rotation_)

private:
    float rotation_ = 0;
};

}  // namespace Lumora
