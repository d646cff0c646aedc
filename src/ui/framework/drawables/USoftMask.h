// A mask with a soft edge; inverse, it cuts a hole.
//
// It decides over touches already. What stands below it is not cut yet.
#pragma once

#include "ui/framework/core/MaskUtilities.h"
#include "ui/framework/drawables/UImage.h"

namespace Lumora {

class USoftMask : public UImage, public IRaycastFilter {
public:
    bool Inverse() const { return inverse_; }
    void SetInverse(bool isInverse) { inverse_ = isInverse; }
    bool ignoreRaycastValid = false;  ///< touches reach everything below it

    bool IsRaycastLocationValid(engine::Vector2 screenPoint, const engine::Camera* eventCamera) const override;

    FIELDS_AND(UImage, inverse_, ignoreRaycastValid)

protected:
    void OnPopulateMesh(VertexHelper&) override {}

private:
    bool inverse_ = false;
};

}  // namespace Lumora
