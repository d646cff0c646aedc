#include "ui/containers/UMaskTool.h"

#include "engine/canvas/CanvasRenderer.h"
#include "engine/scene/Scene.h"

namespace Lumora {

void UMaskTool::Init(UWidget*, engine::RectTransform* view) {
    viewRect_ = view;
    Apply();
}

void UMaskTool::End() { viewRect_ = nullptr; }

void UMaskTool::SetMaskType(EMaskType type) {
    if (maskType_ == type) return;
    maskType_ = type;
    Apply();
}

/// Returns the view's mask of type `T`, and creates it if it is missing. If `isWanted` is false, removes the mask and returns null.
template <class T>
T* UMaskTool::Keep(bool isWanted) {
    T* mask = Find<T>();
    if (!isWanted) {
        if (mask) engine::Destroy(mask);
        return nullptr;
    }
    if (!mask) mask = &viewRect_->GetObject().Add<T>();
    mask->TryInit();
    mask->SetVisibility(EVisibility::Visible);
    return mask;
}

void UMaskTool::Apply() {
    if (!IsValid()) return;
    // Removes the unwanted masks first, because all masks of an object share its renderer.
    if (maskType_ != EMaskType::Rect) Keep<URectMask>(false);
    if (maskType_ != EMaskType::Soft) Keep<USoftMask>(false);
    if (maskType_ != EMaskType::Hard && !SoftMask()) Keep<UMask>(false);

    UMask* mask = nullptr;
    switch (maskType_) {
        case EMaskType::None:
            if (auto* renderer = Find<engine::CanvasRenderer>()) engine::Destroy(renderer);
            return;
        case EMaskType::Rect: Keep<URectMask>(true)->SetSoftness(rectSoftness_); return;
        case EMaskType::Hard: mask = Keep<UMask>(true); break;
        case EMaskType::Soft: {
            USoftMask* soft = Keep<USoftMask>(true);
            soft->SetSoftness(softness_);
            soft->SetDesamplingRate(desamplingRate_);
            soft->SetInverse(invertMask_);
            mask = soft;
            break;
        }
    }
    mask->SetShowMaskGraphic(showMaskGraphic_);
    mask->SetForceRenderWhite(true);
    mask->SetColor(maskColor_);
    mask->SetSprite(maskSprite_.Get());
    mask->SetDrawType(drawType_);
    mask->SetMirrorType(mirrorType_);
    mask->SetFlipType(flipType_);
}

void UMaskTool::FindMistakes(const ICheckedWidget::Report& report) const {
    if (maskSprite_ && (maskType_ == EMaskType::None || maskType_ == EMaskType::Rect))
        report("maskTool.maskSprite", "has no effect: masks of this maskType don't use a sprite");
}

// --- Settings ---

void UMaskTool::SetRectSoftness(engine::Vector2Int softness) {
    rectSoftness_ = softness;
    if (URectMask* mask = RectMask()) mask->SetSoftness(softness);
}

void UMaskTool::SetShowMaskGraphic(bool isShown) {
    showMaskGraphic_ = isShown;
    if (UMask* mask = Mask()) mask->SetShowMaskGraphic(isShown);
}

void UMaskTool::SetMaskSprite(engine::Sprite* sprite) {
    if (maskSprite_.Get() == sprite) return;
    maskSprite_ = sprite;
    UMask* mask = Mask();
    if (!mask) return;
    mask->SetSprite(sprite);
    if (sprite) mask->SetDrawType(sprite->HasBorder() ? EDrawType::Sliced : EDrawType::Simple);
}

void UMaskTool::SetMaskColor(const engine::Color& color) {
    maskColor_ = color;
    if (UMask* mask = Mask()) mask->SetColor(color);
}

void UMaskTool::SetDrawType(EDrawType type) {
    if (drawType_ == type) return;
    drawType_ = type;
    if (UMask* mask = Mask()) mask->SetDrawType(type);
}

void UMaskTool::SetMirrorType(ETransType type) {
    mirrorType_ = type;
    if (UMask* mask = Mask()) mask->SetMirrorType(type);
}

void UMaskTool::SetFlipType(ETransType type) {
    flipType_ = type;
    if (UMask* mask = Mask()) mask->SetFlipType(type);
}

void UMaskTool::SetSoftness(float softness) {
    softness_ = softness;
    if (USoftMask* mask = SoftMask()) mask->SetSoftness(softness);
}

void UMaskTool::SetDesamplingRate(DesamplingRate rate) {
    desamplingRate_ = rate;
    if (USoftMask* mask = SoftMask()) mask->SetDesamplingRate(rate);
}

void UMaskTool::SetInvertMask(bool isInverse) {
    invertMask_ = isInverse;
    if (USoftMask* mask = SoftMask()) mask->SetInverse(isInverse);
}

}  // namespace Lumora
