// The caret of a text field, and the marks over what is selected. It lies over the field's text, and masks cut it off like that.
#pragma once

#include "ui/framework/drawables/UMaskableGraphic.h"

namespace Lumora {

class UInputCaret final : public UMaskableGraphic {
public:
    /// Rectangles in its own measure; none: nothing is drawn.
    void Show(std::vector<engine::Rect> marks, const engine::Color& color);

protected:
    void OnPopulateMesh(VertexHelper& helper) override;

private:
    std::vector<engine::Rect> marks_;
};

}  // namespace Lumora
