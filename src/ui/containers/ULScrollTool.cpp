#include "ui/containers/ULScrollTool.h"

#include <cmath>

#include "ui/core/ExtensionMethod.h"

namespace Lumora {

void ULScrollTool::PrepareLayout() {
    if (!IsValid()) return;
    viewRect_->SetPivot({0, 1});
    ExtensionMethod::AnchorFill(*viewRect_);
}

void ULScrollTool::FinishLayout() {
    if (!IsValid()) return;
    UpdateBounds();
    UpdatePrevData();
}

engine::Vector4 ULScrollTool::GetLoopContentViewRange() const {
    const auto settled = [](float place) { return std::abs(place) <= 0.01f ? 0 : place; };
    const float left = viewBounds_.x - contentBounds_.x, top = contentEnd_.y - viewBounds_.Top();
    return {settled(left), settled(top), settled(left + viewBounds_.width), settled(top + viewBounds_.height)};
}

}  // namespace Lumora
