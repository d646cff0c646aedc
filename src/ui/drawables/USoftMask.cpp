#include "ui/drawables/USoftMask.h"

#include <set>

#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Batcher.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/system/Screen.h"
#include "ui/core/IndexedSet.h"
#include "ui/core/MaterialLibrary.h"
#include "ui/core/ScreenMgr.h"

namespace Lumora {

REGISTER_COMPONENT(USoftMask)

using engine::Graphics, engine::Matrix4;

namespace {

constexpr int CHANNELS = 4;  // of the texture, one for each depth of nesting; deeper masks aren't drawn

struct Shown {
    IndexedSet<Ref<USoftMask>> masks;
    bool isListening = false;
};
Shown shown;
AT_START = engine::RegisterReset([] { shown = Shown(); });

int Halvings(DesamplingRate rate) {
    switch (rate) {
        case DesamplingRate::x2: return 2;
        case DesamplingRate::x4: return 3;
        case DesamplingRate::x8: return 4;
        default: return 1;
    }
}

/// The matrix from the world to the screen with which the canvas is drawn.
Matrix4 ViewOf(engine::Canvas& canvas) {
    if (const engine::Camera* camera = canvas.EventCamera()) return camera->ViewProjection();
    engine::Rect screen = canvas.PixelRect();
    return Matrix4::Orthographic(0, screen.width, 0, screen.height, -10000, 10000);
}

}  // namespace

// --- Settings ------------------------------------------------------------------------------------------------------

void USoftMask::SetDesamplingRate(DesamplingRate rate) {
    if (SetProperty(desamplingRate_, rate)) SetMaskTextureDirty();
}

void USoftMask::SetSoftness(float softness) {
    if (SetProperty(softness_, engine::Clamp01(softness))) SetChanged();
}

void USoftMask::SetInverse(bool isInverse) {
    if (SetProperty(inverse_, isInverse)) MaskUtilities::NotifyStencilStateChanged(*this);
}

bool USoftMask::IsRaycastLocationValid(Vector2 screenPoint, const engine::Camera* eventCamera) const {
    if (!IsActiveAndEnabled() || ignoreRaycastValid) return true;
    return GetRectTransform()->ContainsScreenPoint(screenPoint, eventCamera) != inverse_;
}

// --- Nested masks --------------------------------------------------------------------------------------------------

MaskUtilities::MaskInfo USoftMask::MasksAbove() const {
    const engine::Object* top = MaskUtilities::FindRootSortOverrideCanvas(GetObject());
    return top == &GetObject() ? MaskUtilities::MaskInfo() : MaskUtilities::GetAllMaskInfo(GetObject(), top);
}

USoftMask& USoftMask::Outermost() {
    auto* above = dynamic_cast<USoftMask*>(MasksAbove().softMask);
    return above ? above->Outermost() : *this;
}

void USoftMask::SetMaskTextureDirty() {
    USoftMask& outermost = Outermost();
    outermost.SetChanged();
    MaskUtilities::NotifyStencilStateChanged(outermost);
}

// --- The texture ---------------------------------------------------------------------------------------------------

engine::Texture* USoftMask::SoftMaskBuffer() {
    if (USoftMask& outermost = Outermost(); &outermost != this) {
        GiveBufferBack();
        return outermost.SoftMaskBuffer();
    }
    engine::Vector2Int size = ScreenMgr::GetDesamplingSize(Halvings(desamplingRate_));
    if (buffer_ && buffer_->Size() != size) GiveBufferBack();
    if (!buffer_) {
        buffer_ = &Graphics::Keep(Graphics::TakeTemporary(size));
        SetChanged();
    }
    return buffer_.Get();
}

void USoftMask::GiveBufferBack() {
    if (buffer_) Graphics::GiveBack(*buffer_);
    buffer_ = nullptr;
}

bool USoftMask::TakeChange() {
    bool hasMoved = std::exchange(seenVersion_, GetTransform().Version()) != GetTransform().Version();
    Matrix4 view = ViewOf(*RootCanvas());
    bool looksElse = !(std::exchange(seenView_, view) == view);
    return std::exchange(hasChanged_, false) || hasMoved || looksElse;
}

/// Called once a frame, when all meshes are built.
void USoftMask::UpdateMaskTextures() {
    std::set<USoftMask*> stale;
    for (const Ref<USoftMask>& mask : shown.masks.Items())
        if (mask && mask->RootCanvas() && mask->CanvasRenderer() && mask->TakeChange()) stale.insert(&mask->Outermost());
    for (USoftMask* mask : stale) mask->UpdateMaskTexture();
}

void USoftMask::UpdateMaskTexture() {
    SoftMaskBuffer();
    engine::RenderTexture* target = Graphics::Target();
    Graphics::Clear(buffer_.Get(), {0, 0, 0, 0});
    engine::Batcher batcher;
    batcher.Begin(ViewOf(*RootCanvas()));
    for (const Ref<USoftMask>& mask : shown.masks.Items())
        if (mask && &mask->Outermost() == this) mask->DrawShape(batcher, mask->MasksAbove().softStencil);
    batcher.End();
    Graphics::SetTarget(target);
    hasChanged_ = false;
}

void USoftMask::DrawShape(engine::Batcher& batcher, int depth) {
    const engine::Material* shared = MaterialLibrary::Get(MaterialLibrary::M_SOFTMASK);
    if (depth >= CHANNELS || !shared || !CanvasRenderer() || CanvasRenderer()->GetMesh().IsEmpty()) return;
    if (!shapeMaterial_) shapeMaterial_ = std::make_unique<engine::Material>(*shared);
    shapeMaterial_->Set("_ColorMask", 8 >> depth);
    shapeMaterial_->Set("_Softness", 1 / std::max(softness_, 0.01f));
    batcher.Use(*shapeMaterial_, *MainTexture());
    CanvasRenderer()->GetMesh().Draw(batcher, GetTransform().LocalToWorld());
}

// --- Moments -------------------------------------------------------------------------------------------------------

void USoftMask::UpdateGeometry() {
    UMask::UpdateGeometry();
    SetChanged();
}

void USoftMask::OnDefaultShow() {
    if (!std::exchange(shown.isListening, true))
        CanvasUpdateMgr::AfterGraphics(CanvasUpdateMgr::Place::SoftMasks).Add(&USoftMask::UpdateMaskTextures);
    shown.masks.AddUnique(this);
    ScreenMgr::onResolutionChangedNextFrame.Add(this, &USoftMask::SetMaskTextureDirty);
    UMask::OnDefaultShow();
    SetMaskTextureDirty();
}

void USoftMask::OnDefaultHide() {
    shown.masks.Remove(this);
    ScreenMgr::onResolutionChangedNextFrame.Remove(this, &USoftMask::SetMaskTextureDirty);
    UMask::OnDefaultHide();
    if (auto* above = dynamic_cast<USoftMask*>(MasksAbove().softMask)) above->SetMaskTextureDirty();
    GiveBufferBack();
    shapeMaterial_.reset();
}

void USoftMask::OnParentChanged() {
    UMask::OnParentChanged();
    for (const Ref<USoftMask>& mask : shown.masks.Items())
        if (mask) mask->SetChanged();  // including those that it was nested with before
}

void USoftMask::OnCanvasChanged() {
    UMask::OnCanvasChanged();
    SetChanged();
}

}  // namespace Lumora
