#include "ui/containers/UTLayoutTool.h"

#include <algorithm>

namespace Lumora {

void UTLayoutTool::Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) {
    UBaseLayoutTool::Init(owner, view, content);
    layoutType_ = EAxis::Vertical;
}

void UTLayoutTool::CalculateLayout() {
    if (!IsValid()) return;
    const int rows = ChildrenCount();
    preferredSize_ = {ViewSize(0), PaddingSum(1) + static_cast<float>(rows * rowHeight + std::max(rows - 1, 0) * RowSpacing())};
}

void UTLayoutTool::SetLayout() {
    for (int i = 0; i < ChildrenCount() && IsValid(); ++i) {
        CachedTrans(i) = {{padding_.left, padding_.top + static_cast<float>(i * (rowHeight + RowSpacing()))},
                          {RowWidth(), static_cast<float>(rowHeight)}};
        PlaceChild(i);
    }
    MarkPlaced();
}

}  // namespace Lumora
