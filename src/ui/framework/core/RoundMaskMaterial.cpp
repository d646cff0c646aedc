#include <algorithm>

#include "engine/base/Statics.h"
#include "ui/framework/core/MaskMaterials.h"
#include "ui/framework/core/MaterialVariants.h"

using engine::Material;

namespace Lumora {

namespace {
MaterialVariants<engine::Ref<IRoundMask>> variants;
const bool registered = engine::RegisterReset([] { variants.Clear(); });
}  // namespace

Material* RoundMaskMaterial::Add(Material* baseMat, IRoundMask* target) {
    if (!target || !baseMat) return baseMat;
    return variants.Add(baseMat, target, [&](Material& material) {
        material.Set("_RoundMaskInfo", GetRoundMaskInfo(*target));
        material.SetKeyword(KEY_WORD, true);
    });
}

void RoundMaskMaterial::Remove(const Material* customMat) {
    variants.Remove(customMat);
    variants.RemoveIf([](const engine::Ref<IRoundMask>& mask) { return !mask; });
}
void RoundMaskMaterial::ClearAll() { variants.Clear(); }

engine::Vector4 RoundMaskMaterial::GetRoundMaskInfo(const IRoundMask& target) {
    engine::Rect bounds = target.ScreenBounds();
    return {bounds.Center().x, bounds.Center().y, std::min(bounds.width, bounds.height) / 2, target.Softness()};
}

void RoundMaskMaterial::UpdateRoundMaskInfo(const IRoundMask& target) {
    engine::Vector4 info = GetRoundMaskInfo(target);
    variants.ForEach([&](const engine::Ref<IRoundMask>& mask, Material& material) {
        if (mask == &target && !(material.Get("_RoundMaskInfo") == info)) material.Set("_RoundMaskInfo", info);
    });
}

}  // namespace Lumora
