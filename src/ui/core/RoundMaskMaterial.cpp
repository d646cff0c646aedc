#include <algorithm>

#include "engine/base/Statics.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaterialVariants.h"

using engine::Material;

namespace Lumora {

namespace {
MaterialVariants<engine::Ref<IRoundMask>> roundVariants;
AT_START = engine::RegisterReset([] { roundVariants.Clear(); });
}  // namespace

Material* RoundMaskMaterial::Add(Material* baseMat, IRoundMask* target) {
    if (!target || !baseMat) return baseMat;
    return roundVariants.Add(baseMat, target, [&](Material& material) {
        material.Set("_RoundMaskInfo", GetRoundMaskInfo(*target));
        material.SetKeyword(KEY_WORD, true);
    });
}

void RoundMaskMaterial::Remove(const Material* customMat) {
    roundVariants.Remove(customMat);
    roundVariants.RemoveIf([](const engine::Ref<IRoundMask>& mask) { return !mask; });
}
void RoundMaskMaterial::ClearAll() { roundVariants.Clear(); }

engine::Vector4 RoundMaskMaterial::GetRoundMaskInfo(const IRoundMask& target) {
    engine::Rect bounds = target.ScreenBounds();
    return {bounds.Center().x, bounds.Center().y, std::min(bounds.width, bounds.height) / 2, target.Softness()};
}

void RoundMaskMaterial::UpdateRoundMaskInfo(const IRoundMask& target) {
    engine::Vector4 info = GetRoundMaskInfo(target);
    roundVariants.ForEach([&](const engine::Ref<IRoundMask>& mask, Material& material) {
        if (mask == &target && !(material.Get("_RoundMaskInfo") == info)) material.Set("_RoundMaskInfo", info);
    });
}

}  // namespace Lumora
