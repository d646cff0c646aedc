// Draws the caret of a text field, or the marks over its selected text. It is a child of the field's text, so that the same masks clip it.
#pragma once

#include "ui/drawables/UMaskableGraphic.h"

namespace Lumora {

class UInputCaret final : public UMaskableGraphic {
public:
    /// Draws these rectangles, given in local space; if `marks` is empty, draws nothing.
    void Show(std::vector<engine::Rect> marks, const engine::Color& color);

protected:
    void OnPopulateMesh(VertexHelper& helper) override;

private:
    std::vector<engine::Rect> marks_;
};

}  // namespace Lumora
