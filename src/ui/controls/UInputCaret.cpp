#include "ui/controls/UInputCaret.h"

#include "ui/core/VertexHelper.h"

namespace Lumora {

REGISTER_COMPONENT(UInputCaret)

void UInputCaret::Show(std::vector<engine::Rect> marks, const engine::Color& color) {
    SetColor(color);
    if (marks_ == marks) return;
    marks_ = std::move(marks);
    SetVerticesDirty();
}

void UInputCaret::OnPopulateMesh(VertexHelper& helper) {
    helper.Clear();
    const engine::Color::Bytes color = GetColor().ToBytes();
    for (const engine::Rect& mark : marks_) {
        int first = helper.CurrentVertCount();
        for (Vector2 corner : {Vector2{mark.x, mark.y}, {mark.x, mark.Top()}, {mark.Right(), mark.Top()}, {mark.Right(), mark.y}})
            helper.AddVert(corner, color, {});
        helper.AddTriangle(first, first + 1, first + 2);
        helper.AddTriangle(first + 2, first + 3, first);
    }
}

}  // namespace Lumora
