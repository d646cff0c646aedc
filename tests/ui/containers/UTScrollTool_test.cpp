#include "ui/containers/UTScrollTool.h"

#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

class TableScrollTest : public test::UiTest {};

TEST_F(TableScrollTest, TheBarStandsBesideTheRowsAndBelowTheHeader) {
    auto bar =
        engine::ParseTemplate(R"({ "active": false, "rect": { "size": [20, 300] }, "components": { "UScrollbar": { "direction": "Vertical" } } })",
                              "bar");
    Config().scrollbar = FWidgetTemplate(bar->Prototype()->Get<UWidget>());
    auto& table = MakeWidget(R"({ "rect": { "size": [400, 300] }, "components": { "UWidget": {} }, "children": [
        { "name": "View", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "position": [0, -30], "size": [0, -60] }, "children": [
            { "name": "Content", "rect": { "size": [10, 1000] } } ] } ] })");
    auto* view = dynamic_cast<engine::RectTransform*>(&table.GetObject().FindChild("View")->GetTransform());
    auto* content = dynamic_cast<engine::RectTransform*>(&table.GetObject().FindChild("View/Content")->GetTransform());
    UTScrollTool tool;
    tool.SetVSpacing(4);
    tool.Init(&table, view, content, {});
    tool.SetScrollType(EScrollType::Both);
    EXPECT_EQ(tool.ScrollType(), EScrollType::Vertical);
    for (bool isLeft : {false, true, false}) {
        tool.SetUseLeftbar(isLeft);
        tool.PrepareLayout();
        tool.FinishLayout();
        EXPECT_EQ(view->GetRect().Size(), Vector2(376, 240));
        EXPECT_EQ(content->GetRect().Size(), Vector2(376, 1000));
        EXPECT_EQ(tool.Verticalbar()->RectSize(), Vector2(20, 240));
        const float left = table.GetTransform().ToLocal(view->WorldCorners()[0]).x;
        EXPECT_NEAR(left, isLeft ? -176 : -200, 1e-3);
        EXPECT_NEAR(table.GetTransform().ToLocal(view->WorldCorners()[0]).y, -150, 1e-3) << "the header keeps its room";
    }
    EXPECT_TRUE(tool.VScrollingNeeded());
    EXPECT_TRUE(tool.Verticalbar()->IsActiveAndEnabled()) << "a template in the same tree is inactive";
    tool.End();
    EndEngine();
}

}  // namespace
