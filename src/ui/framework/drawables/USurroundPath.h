// Bends the text beside it around a circle whose middle lies below it.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class USurroundPath final : public UBaseEffect {
public:
    int Radius() const { return radius_; }  ///< 0: straight
    void SetRadius(int radius);
    float Space() const { return space_; }  ///< wider or narrower than the straight line
    void SetSpace(float factor);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, radius_, space_)

private:
    int radius_ = 0;
    float space_ = 1;
};

}  // namespace Lumora
