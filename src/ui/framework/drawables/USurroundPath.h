// Bends the text on the same object around a circle whose middle lies below it.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class USurroundPath final : public UBaseEffect {
public:
    int Radius() const { return radius_; }  ///< radius of the circle, in units; 0: the text stays straight
    void SetRadius(int radius);
    float Space() const { return space_; }  ///< factor for the length of the line: above 1 the letters stand farther apart
    void SetSpace(float factor);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, radius_, space_)

private:
    int radius_ = 0;
    float space_ = 1;
};

}  // namespace Lumora
