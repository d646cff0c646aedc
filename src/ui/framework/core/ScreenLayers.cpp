// The layers that panels may borrow: the part of `ScreenMgr` that covers what lies behind.
#include "engine/base/Statics.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/core/SharedLayer.h"
#include "ui/framework/drawables/URawImage.h"
#include "ui/framework/widgets/URayBox.h"

namespace Lumora {

bool ScreenMgr::enabledBlur = false, ScreenMgr::enabledBG = false, ScreenMgr::enabledBlock = false;

namespace {

SharedLayer<URawImage> popupBG("PopupBG", &ScreenMgr::ClearPopupBG);
EVisibility savedVisibility = EVisibility::Visible;
SharedLayer<URayBox> raycastBlock("RaycastBlock", &ScreenMgr::ClearRaycastBlock);

const bool registered = engine::RegisterReset([] { ScreenMgr::enabledBlur = ScreenMgr::enabledBG = ScreenMgr::enabledBlock = false; });

}  // namespace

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

// --- Takes all touches ---------------------------------------------------------------------------------------------------

URayBox& ScreenMgr::RaycastBlock() {
    URayBox& block = raycastBlock.Get();
    block.SetVisibility(EVisibility::Visible);  // only what is visible is hit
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
