// The layers that panels may borrow: the part of `ScreenMgr` that covers what lies behind.
#include "engine/base/Statics.h"
#include "ui/framework/core/ScreenMgr.h"
#include "ui/framework/core/SharedLayer.h"
#include "ui/framework/widgets/URayBox.h"

namespace Lumora {

bool ScreenMgr::enabledBlur = false, ScreenMgr::enabledBG = false, ScreenMgr::enabledBlock = false;

namespace {

SharedLayer<URayBox> raycastBlock("RaycastBlock", &ScreenMgr::ClearRaycastBlock);

const bool registered = engine::RegisterReset([] { ScreenMgr::enabledBlur = ScreenMgr::enabledBG = ScreenMgr::enabledBlock = false; });

}  // namespace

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
