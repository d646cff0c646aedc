// Blurs the picture or text on the same object.
#pragma once

#include "ui/drawables/UMaterialEffect.h"

namespace Lumora {

class UBlurEffect final : public UMaterialEffect {
public:
    UBlurEffect();

    float BlurSize() const { return blurSize_; }  ///< radius of the blur, in pixels of the texture
    void SetBlurSize(float size);

    void ModifyMesh(VertexHelper& mesh) override;

    FIELDS_AND(UMaterialEffect, blurSize_)

private:
    void WidenLetter(engine::Vector3* corners, engine::Vector4* places) const;

    float blurSize_ = 1;
};

}  // namespace Lumora
