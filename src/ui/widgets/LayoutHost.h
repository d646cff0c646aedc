// Helpers for widgets that lay out the widgets inside them.
#pragma once

#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

/// Implements the grid settings of `ILayoutWidget` for a widget with a single child: always one row and one column. The setters do nothing.
class SingleCellLayout : public ILayoutWidget {
public:
    int RowCount() const final { return 1; }
    void SetRowCount(int) final {}
    int ColCount() const final { return 1; }
    void SetColCount(int) final {}
    int RowSpacing() const final { return 1; }
    void SetRowSpacing(int) final {}
    int ColSpacing() const final { return 1; }
    void SetColSpacing(int) final {}
    bool FlipHorizontal() const final { return false; }
    void SetFlipHorizontal(bool) final {}
    bool FlipVertical() const final { return false; }
    void SetFlipVertical(bool) final {}
};

/// Resizes a widget to the size that a layout around it would give it. Sets the width first, because the height may depend on it.
inline void TakeTargetSize(UWidget& widget) {
    const float width = widget.GetTargetWidth(-1);
    if (!engine::Approximately(width, widget.RectSize().x)) widget.SetSizeX(width);
    const float height = widget.GetTargetHeight(-1);
    if (!engine::Approximately(height, widget.RectSize().y)) widget.SetSizeY(height);
}

}  // namespace Lumora
