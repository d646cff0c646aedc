#include "engine/base/Statics.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaterialVariants.h"

using engine::Material;

namespace Lumora {

namespace {

struct Inside {
    engine::Ref<ISoftMask> mask;
    int stencil, holes;
    engine::Ref<engine::Texture> buffer;  ///< when the mask's texture has changed, the next request gets a new copy
    bool operator==(const Inside&) const = default;
};
MaterialVariants<Inside> softVariants;
AT_START = engine::RegisterReset([] { softVariants.Clear(); });

}  // namespace

Material* SoftStencilMaterial::Add(Material* baseMat, ISoftMask* target, int stencil, int holes) {
    if (!target || !baseMat) return baseMat;
    if (target->Inverse()) holes |= 1 << (stencil - 1);
    engine::Texture* buffer = target->SoftMaskBuffer();
    return softVariants.Add(baseMat, {target, stencil, holes, buffer}, [&](Material& material) {
        auto at = [&](int depth) { return depth >= stencil ? 0.0f : holes >> depth & 1 ? 2.0f : 1.0f; };
        material.Set("_SoftMaskTex", buffer);
        material.Set("_MaskInteraction", engine::Vector4{at(0), at(1), at(2), at(3)});
        material.SetKeyword(KEY_WORD, true);
    });
}

void SoftStencilMaterial::Remove(const Material* customMat) {
    softVariants.Remove(customMat);
    softVariants.RemoveIf([](const Inside& inside) { return !inside.mask; });
}
void SoftStencilMaterial::ClearAll() { softVariants.Clear(); }

}  // namespace Lumora
