// What widgets have in common that lay out what is inside them.
#pragma once

#include "ui/framework/core/CanvasUpdateMgr.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

/// A layout of a single child: its grid is one cell, whatever is written.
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

/// Makes a widget as large as a layout around it would: first its width, then its height.
inline void TakeTargetSize(UWidget& widget) {
    const float width = widget.GetTargetWidth(-1);
    if (!engine::Approximately(width, widget.RectSize().x)) widget.SetSizeX(width);
    const float height = widget.GetTargetHeight(-1);
    if (!engine::Approximately(height, widget.RectSize().y)) widget.SetSizeY(height);
}

}  // namespace Lumora
