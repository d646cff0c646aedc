#include "ui/drawables/UMask.h"

#include "engine/render/RenderSystem.h"
#include "engine/scene/ClassRegistry.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaskUtilities.h"

namespace Lumora {

REGISTER_COMPONENT(UMask)

void UMask::SetShowMaskGraphic(bool isShown) {
    if (SetProperty(showMaskGraphic_, isShown)) SetMaterialDirty();
}

bool UMask::IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return !IsActiveAndEnabled() || ignoreRaycastValid || GetRectTransform()->ContainsScreenPoint(screenPoint, eventCamera);
}

engine::Material* UMask::GetModifiedMaterial(engine::Material* material) {
    if (!SupportsRebuild()) return material;
    constexpr int DEEPEST = 8;  // each nested mask needs a bit of the stencil buffer
    const MaskUtilities::MaskInfo masks = MaskUtilities::GetAllMaskInfo(GetObject(), MaskUtilities::FindRootSortOverrideCanvas(GetObject()));
    const int depth = masks.stencil;
    if (depth >= DEEPEST) {
        SetMaterials(nullptr, nullptr);
        return material;
    }
    engine::Material* base = material ? material : &engine::RenderSystem::Get().SpriteMaterial();
    int colors = showMaskGraphic_ ? StencilMaterial::ALL_CHANNELS : 0;
    int above = masks.stencilMarks, all = above | 1 << depth;
    if (depth == 0)
        SetMaterials(StencilMaterial::Add(base, 1, EStencilOp::Replace, EStencilComp::Always, colors),
                     StencilMaterial::Add(base, 1, EStencilOp::Zero, EStencilComp::Always, 0));
    else
        SetMaterials(StencilMaterial::Add(base, all, EStencilOp::Replace, EStencilComp::Equal, colors, above, all),
                     StencilMaterial::Add(base, above, EStencilOp::Replace, EStencilComp::Equal, 0, above, all));
    return maskMaterial_.Get();
}

/// Replaces the materials that draw and remove the mark in the stencil buffer. The caller must have requested the new ones from `StencilMaterial`:
/// the old ones are released here, and may be the same.
void UMask::SetMaterials(engine::Material* mask, engine::Material* unmask) {
    Ref<engine::Material> oldMask = std::exchange(maskMaterial_, mask), oldUnmask = std::exchange(unmaskMaterial_, unmask);
    if (CanvasRenderer()) CanvasRenderer()->SetClosingMaterial(unmask);
    for (const Ref<engine::Material>& old : {oldMask, oldUnmask})
        if (old) StencilMaterial::Remove(old.Get());
}

void UMask::OnDefaultShow() {
    UImage::OnDefaultShow();
    MaskUtilities::NotifyStencilStateChanged(*this);
}

void UMask::OnDefaultHide() {
    UImage::OnDefaultHide();
    SetMaterials(nullptr, nullptr);
    MaskUtilities::NotifyStencilStateChanged(*this);
}

}  // namespace Lumora
