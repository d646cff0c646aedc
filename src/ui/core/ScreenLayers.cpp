// The part of `ScreenMgr` with the layers that panels share: the blurred screen, a background, and a layer that takes all touches.
#include "engine/base/Statics.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/SharedLayer.h"
#include "ui/drawables/URawImage.h"
#include "ui/drawables/UStaticBlur.h"
#include "ui/widgets/URayBox.h"

namespace Lumora {

bool ScreenMgr::enabledBlur = false, ScreenMgr::enabledBG = false, ScreenMgr::enabledBlock = false;

namespace {

SharedLayer<UStaticBlur> staticBlur("StaticBlur", &ScreenMgr::ClearScreenBlur);
EBlurMode blurMode = EBlurMode::StaticAll;
SharedLayer<URawImage> popupBG("PopupBG", &ScreenMgr::ClearPopupBG);
EVisibility savedVisibility = EVisibility::Visible;
SharedLayer<URayBox> raycastBlock("RaycastBlock", &ScreenMgr::ClearRaycastBlock);

AT_START = engine::RegisterReset([] {
    ScreenMgr::enabledBlur = ScreenMgr::enabledBG = ScreenMgr::enabledBlock = false;
    blurMode = EBlurMode::StaticAll;
});

}  // namespace

// --- The blurred screen --------------------------------------------------------------------------------------------------

namespace {
/// Sets the layer up, and takes the blurred picture after `place` has moved the layer below its new parent.
template <class F>
void Blur(const engine::Color& tint, bool raycast, const F& place) {
    ScreenMgr::RemoveScreenBlur();
    UStaticBlur& blur = ScreenMgr::StaticBlur();
    blur.SetActive(false);
    blur.SetVisibility(raycast ? EVisibility::Visible : EVisibility::SelfHitTestInvisible);
    blur.mixValue = tint.a;
    blur.SetColor({tint.r, tint.g, tint.b, 1});
    blur.SetBlurMode(blurMode);
    place();
    blur.SetActive(true);
    ScreenMgr::enabledBlur = true;
}
}  // namespace

EBlurMode ScreenMgr::BlurMode() { return blurMode; }
void ScreenMgr::SetBlurMode(EBlurMode mode) {
    if (blurMode == mode) return;
    RemoveScreenBlur();
    blurMode = mode;
}

UStaticBlur& ScreenMgr::StaticBlur() {
    UStaticBlur& blur = staticBlur.Get();
    blur.SetSprite(&Defines::WhiteSprite());
    return blur;
}

void ScreenMgr::AddScreenBlur(const engine::Color& tint, bool raycast, engine::Object* parent, int siblingIndex) {
    Blur(tint, raycast, [&] { staticBlur.Place(parent, siblingIndex); });
}
void ScreenMgr::AddScreenBlurBySortingOrder(const engine::Color& tint, bool raycast, engine::Object* parent, int sortingOrder) {
    Blur(tint, raycast, [&] { staticBlur.PlaceSorted(parent, sortingOrder); });
}
void ScreenMgr::RemoveScreenBlur() {
    if (UStaticBlur* blur = staticBlur.Present(); blur && enabledBlur) {
        blur->SetActive(false);  // in the pool it would go on blurring
        staticBlur.Park();
    }
    enabledBlur = false;
}
void ScreenMgr::ClearScreenBlur() {
    staticBlur.Clear();
    enabledBlur = false;
}

// --- A tinted background, or any texture -----------------------------------------------------------------------------------

namespace {
void Paint(const engine::Color& tint, engine::Texture* texture, EVisibility visibility) {
    URawImage& image = popupBG.Get();
    image.SetTexture(texture ? texture : &Defines::WhiteTexture());
    image.SetVisibility(visibility);
    image.SetColor(tint);
    ScreenMgr::enabledBG = true;
}
}  // namespace

URawImage& ScreenMgr::PopupBG() { return popupBG.Get(); }

void ScreenMgr::AddPopupBG(const engine::Color& tint, engine::Texture* texture, EVisibility visibility, engine::Object* parent, int siblingIndex) {
    Paint(tint, texture, visibility);
    popupBG.Place(parent, siblingIndex);
}
void ScreenMgr::AddPopupBGBySortingOrder(const engine::Color& tint, engine::Texture* texture, EVisibility visibility, engine::Object* parent,
                                         int sortingOrder) {
    Paint(tint, texture, visibility);
    popupBG.PlaceSorted(parent, sortingOrder);
}
void ScreenMgr::SetBGVisibility(EVisibility visibility) {
    URawImage* image = popupBG.Present();
    if (!image) return;
    savedVisibility = image->Visibility();
    image->SetVisibility(visibility);
}
void ScreenMgr::RevertBGVisibility() {
    if (URawImage* image = popupBG.Present()) image->SetVisibility(savedVisibility);
}
void ScreenMgr::RemovePopupBG() {
    if (enabledBG) popupBG.Park();
    enabledBG = false;
}
void ScreenMgr::ClearPopupBG() {
    popupBG.Clear();
    enabledBG = false;
}

// --- A layer that takes all touches --------------------------------------------------------------------------------------

URayBox& ScreenMgr::RaycastBlock() {
    URayBox& block = raycastBlock.Get();
    block.SetVisibility(EVisibility::Visible);  // only visible widgets are hit
    return block;
}

void ScreenMgr::AddRaycastBlock(engine::Object* parent, int siblingIndex) {
    enabledBlock = true;
    RaycastBlock();
    raycastBlock.Place(parent, siblingIndex);
}
void ScreenMgr::AddRaycastBlockBySortingOrder(engine::Object* parent, int sortingOrder) {
    enabledBlock = true;
    RaycastBlock();
    raycastBlock.PlaceSorted(parent, sortingOrder);
}
void ScreenMgr::RemoveRaycastBlock() {
    if (enabledBlock) raycastBlock.Park();
    enabledBlock = false;
}
void ScreenMgr::ClearRaycastBlock() {
    raycastBlock.Clear();
    enabledBlock = false;
}

}  // namespace Lumora
