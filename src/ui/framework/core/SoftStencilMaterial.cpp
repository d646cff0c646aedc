#include "engine/base/Statics.h"
#include "ui/framework/core/MaskMaterials.h"
#include "ui/framework/core/MaterialVariants.h"

using engine::Material;

namespace Lumora {

namespace {

struct Inside {
    engine::Ref<ISoftMask> mask;
    bool inverse;
    int stencil;
    engine::Ref<engine::Texture> buffer;  ///< whoever asks after it has changed gets another copy
    bool operator==(const Inside&) const = default;
};
MaterialVariants<Inside> variants;
const bool registered = engine::RegisterReset([] { variants.Clear(); });

}  // namespace

Material* SoftStencilMaterial::Add(Material* baseMat, ISoftMask* target, int stencil) {
    if (!target || !baseMat) return baseMat;
    engine::Texture* buffer = target->SoftMaskBuffer();
    return variants.Add(baseMat, {target, target->Inverse(), stencil, buffer}, [&](Material& material) {
        float side = target->Inverse() ? 2 : 1;
        auto at = [&](int depth) { return depth < stencil ? side : 0; };
        material.Set("_SoftMaskTex", buffer);
        material.Set("_MaskInteraction", engine::Vector4{at(0), at(1), at(2), at(3)});
        material.Set("_StencilComp", static_cast<int>(target->Inverse() ? EStencilComp::Always : EStencilComp::Equal));
        material.SetKeyword(KEY_WORD, true);
    });
}

void SoftStencilMaterial::Remove(const Material* customMat) {
    variants.Remove(customMat);
    variants.RemoveIf([](const Inside& inside) { return !inside.mask; });
}
void SoftStencilMaterial::ClearAll() { variants.Clear(); }

}  // namespace Lumora
