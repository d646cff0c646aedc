// Bends the text on the same object around a circle.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class USurroundPath final : public UBaseEffect {
public:
    /// Radius of the circle, in units; 0: the text stays straight. The middle of the circle lies below the text, or above it if the radius is
    /// negative.
    int Radius() const { return radius_; }
    void SetRadius(int radius);
    float Space() const { return space_; }  ///< factor for the distances between the letters
    void SetSpace(float factor);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, radius_, space_)

private:
    int radius_ = 0;
    float space_ = 1;
};

}  // namespace Lumora
