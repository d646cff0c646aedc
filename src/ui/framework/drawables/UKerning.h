// Spaces out the letters of the text beside it.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UKerning final : public UBaseEffect {
public:
    float Tracking() const { return tracking_; }  ///< thousandths of the font's size between two letters
    void SetTracking(float tracking);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, tracking_)

private:
    float tracking_ = 0;
};

}  // namespace Lumora
