// Spaces out the letters of the text on the same object.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UKerning final : public UBaseEffect {
public:
    float Tracking() const { return tracking_; }  ///< additional space between two letters, in thousandths of the font size
    void SetTracking(float tracking);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UBaseEffect, tracking_)

private:
    float tracking_ = 0;
};

}  // namespace Lumora
