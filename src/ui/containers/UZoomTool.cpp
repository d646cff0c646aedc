#include "ui/containers/UZoomTool.h"

#include <algorithm>
#include <utility>

namespace Lumora {

namespace {

constexpr float SCALE_PER_STEP = 0.01f;

}  // namespace

void UZoomTool::End() {
    scrollTool_ = nullptr;
    onZoom.ClearListener();
}

void UZoomTool::FindMistakes(const ICheckedWidget::Report& report) const {
    if (minScale_ <= 0) report("zoomTool.minScale", "must be above 0");
    if (maxScale_ < minScale_) report("zoomTool.maxScale", "must not be less than minScale");
}

void UZoomTool::OnZoom(float delta) {
    if (!IsValid() || zoomSensitivity == 0 || maxScale_ < minScale_) return;
    const float old = Scale();
    if (old <= 0) return;  // the content is hidden by its scale
    const engine::Vector4 range = scrollTool_->GetContentViewRange();
    const float scale = std::clamp(old + zoomSensitivity * delta * SCALE_PER_STEP, minScale_, maxScale_), growth = scale / old;
    scrollTool_->Content()->SetLocalScale({scale, scale, 1});

    const float left = range.x, top = range.y, right = range.z, bottom = range.w;
    const engine::Vector2 target{-((left + right) / 2 * growth - (right - left) / 2), (top + bottom) / 2 * growth - (bottom - top) / 2};
    // `GoToPos` runs an update. With scrolling disabled, that does nothing but this move; springing and coasting go on in the next frame.
    const bool wasDisabled = std::exchange(scrollTool_->scrollDisabled, true);
    scrollTool_->GoToPos(target, true);
    scrollTool_->scrollDisabled = wasDisabled;
    onZoom.Invoke(scale);
}

void UZoomTool::SetMinScale(float scale) {
    if (scale <= 0 || scale == minScale_) return;
    minScale_ = scale;
    if (IsValid() && Scale() < scale) OnZoom(0);
}

void UZoomTool::SetMaxScale(float scale) {
    if (scale <= 0 || scale == maxScale_) return;
    maxScale_ = scale;
    if (IsValid() && Scale() > scale) OnZoom(0);
}

}  // namespace Lumora
