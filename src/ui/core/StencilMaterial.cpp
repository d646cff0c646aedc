#include "engine/base/Statics.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaterialVariants.h"

namespace Lumora {

namespace {

struct Stencil {
    int id;
    EStencilOp operation;
    EStencilComp comparison;
    int readMask, writeMask, colorMask;
    bool operator==(const Stencil&) const = default;
};
MaterialVariants<Stencil> stencilVariants;
AT_START = engine::RegisterReset([] { stencilVariants.Clear(); });

}  // namespace

engine::Material* StencilMaterial::Add(engine::Material* baseMat, int stencilID, EStencilOp operation, EStencilComp compareFunction,
                                       int colorWriteMask, int readMask, int writeMask) {
    if ((stencilID <= 0 && colorWriteMask == ALL_CHANNELS) || !baseMat) return baseMat;
    Stencil stencil{stencilID, operation, compareFunction, readMask, writeMask, colorWriteMask};
    return stencilVariants.Add(baseMat, stencil, [&](engine::Material& material) {
        material.Set("_Stencil", stencil.id);
        material.Set("_StencilOp", static_cast<int>(stencil.operation));
        material.Set("_StencilComp", static_cast<int>(stencil.comparison));
        material.Set("_StencilReadMask", stencil.readMask);
        material.Set("_StencilWriteMask", stencil.writeMask);
        material.Set("_ColorMask", stencil.colorMask);
        bool writes = stencil.operation != EStencilOp::Keep && stencil.writeMask > 0;
        material.Set("_UseUIAlphaClip", writes ? 1 : 0);
        material.SetKeyword(ALPHA_CLIP, writes);
    });
}

void StencilMaterial::Remove(const engine::Material* customMat) { stencilVariants.Remove(customMat); }
void StencilMaterial::ClearAll() { stencilVariants.Clear(); }

}  // namespace Lumora
