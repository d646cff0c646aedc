#include "ui/framework/drawables/UMaterialEffect.h"

#include "ui/framework/core/MaterialLibrary.h"

namespace Lumora {

void UMaterialEffect::OnEnabled() {
    UBaseEffect::OnEnabled();
    if (Graphic()) Graphic()->SetMaterial(MaterialLibrary::Get(shader_));
}

void UMaterialEffect::OnDisabled() {
    if (Graphic()) Graphic()->SetMaterial(nullptr);
    UBaseEffect::OnDisabled();
}

}  // namespace Lumora
