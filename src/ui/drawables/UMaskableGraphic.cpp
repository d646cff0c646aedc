#include "ui/drawables/UMaskableGraphic.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/render/RenderSystem.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/MaskMaterials.h"
#include "ui/core/MaskUtilities.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/SetPropertyUtility.h"
#include "ui/drawables/URectMask.h"

namespace Lumora {

using engine::Material;
using engine::Rect;

namespace {

constexpr int ALL_STENCILS = 255;  // one bit for each mask; deeper ones have no effect

/// Replaces a material. The caller has requested the new one before the old one is released here, because they may be the same.
template <class Cache>
void Hold(Ref<Material>& held, Material* material) {
    Ref<Material> old = std::exchange(held, material);
    if (old) Cache::Remove(old.Get());
}

}  // namespace

void UMaskableGraphic::SetMaskable(bool isMaskable) {
    if (SetProperty(maskable_, isMaskable)) SetMaterialDirty();
}

bool UMaskableGraphic::Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    return IsActiveAndEnabled() && (!maskable_ || MaskUtilities::Raycast(GetObject(), screenPoint, eventCamera));
}

// --- Stencil, soft and round masks ---------------------------------------------------------------------------------

Material* UMaskableGraphic::GetModifiedMaterial(Material* material) {
    MaskUtilities::MaskInfo masks;
    if (maskable_) masks = MaskUtilities::GetAllMaskInfo(GetObject(), MaskUtilities::FindRootSortOverrideCanvas(GetObject()));
    Material& plain = engine::RenderSystem::Get().SpriteMaterial();
    bool isPlain = !material || &material->GetShader() == &plain.GetShader();
    if (isPlain && (masks.softMask || masks.roundMask))
        if (Material* maskable = MaterialLibrary::Get(MaterialLibrary::M_SOFTMASKABLE)) material = maskable;
    if (!material && masks.stencil > 0) material = &plain;

    Material* copy = nullptr;
    if (masks.stencil > 0) {
        int marks = masks.stencilMarks & ALL_STENCILS;
        copy = material = StencilMaterial::Add(material, marks, EStencilOp::Keep, EStencilComp::Equal, StencilMaterial::ALL_CHANNELS, marks, 0);
    }
    Hold<StencilMaterial>(maskMaterial_, copy);
    copy = nullptr;
    if (masks.softMask) copy = material = SoftStencilMaterial::Add(material, masks.softMask, masks.softStencil, masks.softHoles);
    Hold<SoftStencilMaterial>(softMaskMaterial_, copy);
    copy = nullptr;
    if (masks.roundMask) copy = material = RoundMaskMaterial::Add(material, masks.roundMask);
    Hold<RoundMaskMaterial>(roundMaskMaterial_, copy);
    return material;
}

void UMaskableGraphic::DropMaskMaterials() {
    Hold<RoundMaskMaterial>(roundMaskMaterial_, nullptr);
    Hold<SoftStencilMaterial>(softMaskMaterial_, nullptr);
    Hold<StencilMaterial>(maskMaterial_, nullptr);
}

// --- Clipping by a rectangle ---------------------------------------------------------------------------------------

void UMaskableGraphic::RecalculateClipping() {
    auto* found = maskable_ && SupportsRebuild() ? dynamic_cast<URectMask*>(MaskUtilities::GetRectMaskForClippable(GetObject())) : nullptr;
    if (parentMask_ && parentMask_ != found) {
        parentMask_->RemoveClippable(*this);
        UpdateCull(false);
    }
    parentMask_ = found;
    if (found) found->AddClippable(*this);
}

Rect UMaskableGraphic::RootCanvasRect() const {
    engine::Canvas* canvas = GetCanvas();
    return ExtensionMethod::GetRectBound(*GetRectTransform(), canvas ? &canvas->Root()->GetTransform() : nullptr);
}

void UMaskableGraphic::Cull(const Rect& clipRect, bool isValid) { UpdateCull(!isValid || !clipRect.Overlaps(RootCanvasRect())); }

void UMaskableGraphic::UpdateCull(bool isCulled) {
    if (!CanvasRenderer() || CanvasRenderer()->IsCulled() == isCulled) return;
    CanvasRenderer()->SetCulled(isCulled);
    OnCullingChanged();
}

void UMaskableGraphic::SetClipRect(const Rect& clipRect, bool isValid) {
    if (!CanvasRenderer()) return;
    if (isValid) CanvasRenderer()->EnableClipping(clipRect);
    else CanvasRenderer()->DisableClipping();
}

void UMaskableGraphic::SetClipSoftness(Vector2 softness) {
    if (CanvasRenderer()) CanvasRenderer()->SetClipSoftness(softness);
}

// --- Moments -------------------------------------------------------------------------------------------------------

void UMaskableGraphic::OnDefaultShow() {
    UGraphic::OnDefaultShow();
    RecalculateClipping();
}

void UMaskableGraphic::OnDefaultHide() {
    UGraphic::OnDefaultHide();
    RecalculateClipping();
    DropMaskMaterials();
}

void UMaskableGraphic::OnParentChanged() {
    UGraphic::OnParentChanged();
    RecalculateClipping();
    SetMaterialDirty();
}

void UMaskableGraphic::OnCanvasChanged() {
    UGraphic::OnCanvasChanged();
    RecalculateClipping();
    SetMaterialDirty();
}

}  // namespace Lumora
