#include "ui/drawables/UMaterialEffect.h"

#include "ui/core/MaterialLibrary.h"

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
