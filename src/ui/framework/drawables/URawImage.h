// A texture that fills its rectangle.
#pragma once

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

class URawImage : public UMaskableGraphic {
public:
    engine::Texture* GetTexture() const { return texture_.Get(); }
    void SetTexture(engine::Texture* texture);
    engine::Texture* MainTexture() const override { return texture_ ? texture_.Get() : DefaultTexture(); }

    FIELDS_AND(UMaskableGraphic)

private:
    Ref<engine::Texture> texture_;
};

}  // namespace Lumora
