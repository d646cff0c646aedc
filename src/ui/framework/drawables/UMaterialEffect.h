// The base of effects that a material of the framework draws. Their settings lie in the corners of the shape, so that everything with the
// same effect can still be drawn together.
#pragma once

#include "ui/framework/drawables/UBaseEffect.h"

namespace Lumora {

class UMaterialEffect : public UBaseEffect {
public:
    /// While it is on, the drawable has its material. Afterwards it has the default one, whatever it had before.
    void OnEnabled() override;
    void OnDisabled() override;
    const char* Shader() const { return shader_; }

    FIELDS_AND(UBaseEffect)

protected:
    explicit UMaterialEffect(const char* shader) : shader_(shader) {}

private:
    const char* shader_;
};

}  // namespace Lumora
