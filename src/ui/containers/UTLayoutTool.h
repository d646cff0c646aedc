// Lays out the rows of a table: one below the other, all equally high, and as wide as the view less the padding. If the table is flipped, so is its
// padding: the upper one lies below the first row, and the left one to the right of the rows.
#pragma once

#include "ui/containers/UBaseLayoutTool.h"

namespace Lumora {

class UTLayoutTool final : public UBaseLayoutTool {
public:
    int rowHeight = 50;  ///< the height of every row, in units

    void Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content) override;
    void CalculateLayout() override;
    void SetLayout() override;
    float RowWidth() const { return ViewSize(0) - PaddingSum(0); }
};

}  // namespace Lumora
