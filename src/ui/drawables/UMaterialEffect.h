// The base class of effects that are drawn by a material of the framework. Their settings are stored in the vertices and not in the material, so
// that drawables with the same effect can still be batched.
#pragma once

#include "ui/drawables/UBaseEffect.h"

namespace Lumora {

class UMaterialEffect : public UBaseEffect {
public:
    /// Gives the drawable on the same object the effect's material. `OnDisabled` gives it the default material, and doesn't bring back an older one.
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
