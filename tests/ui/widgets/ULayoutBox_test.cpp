#include "ui/widgets/ULayoutBox.h"

#include <fmt/core.h>

#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/widgets/UScrollRect.h"

using namespace Lumora;

namespace {

class LayoutBoxTest : public test::UiTest {
protected:
    static std::string Box(const std::string& fields, int count) {
        std::string items;
        for (int i = 0; i < count; ++i)
            items += fmt::format(R"({}{{ "name": "{}", "rect": {{ "size": [100, 50] }}, "components": {{ "UWidget": {{}} }} }})", i ? ", " : "", i);
        return fmt::format(R"({{ "name": "Box", "rect": {{ "size": [400, 300] }}, "components": {{ "ULayoutBox": {{ {} }} }}, "children": [ {} ] }})",
                           fields, items);
    }
    /// Returns the centres of the box's items, relative to the box's upper left corner.
    static std::vector<Vector2> Places(const ULayoutBox& box) {
        std::vector<Vector2> places;
        const engine::Rect& rect = box.GetRectTransform()->GetRect();
        for (const auto& item : box.GetChildren()) {
            const Vector2 middle = box.GetTransform().ToLocal(item->GetTransform().ToWorld(item->GetRectTransform()->GetRect().Center())).XY();
            places.push_back({middle.x - rect.x, rect.Top() - middle.y});
        }
        return places;
    }
};

using Corners = std::vector<Vector2>;

TEST_F(LayoutBoxTest, ItsItemsFollowItsSettingsAndItsSize) {
    auto& box = MakeWidget<ULayoutBox>(Box(R"("layoutTool": { "colSpacing": 10, "paginationType": "Horizontal" })", 3));
    Step(2);
    EXPECT_EQ(Places(box), (Corners{{50, 25}, {160, 25}, {270, 25}}));
    EXPECT_FALSE(box.LayoutTool().IsPagination());
    box.SetFlipHorizontal(true);
    Step();
    EXPECT_EQ(Places(box), (Corners{{350, 25}, {240, 25}, {130, 25}}));
    box.SetSize({500, 300});
    Step();
    EXPECT_EQ(Places(box)[0], Vector2(450, 25));
}

TEST_F(LayoutBoxTest, APageTurnsTheGrid) {
    auto& component = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "look", "pages": ["row", "grid"] } ] } } })");
    auto& box = MakeWidget<ULayoutBox>(Box(R"("layoutTool": { "layoutType": "Vertical", "colCount": 3 }, "attrCtrls": [
        { "classType": "CT_Layout_Base", "controllerName": "look", "paginatedBaseData": ["1|3|0|0|", "1|2|20|30|"] },
        { "classType": "CT_Layout_Flip", "controllerName": "look", "paginatedBaseData": ["0|0|", "1|0|"] } ])",
                                           3),
                                       &component.GetObject());
    Step(2);
    EXPECT_EQ(Places(box), (Corners{{50, 25}, {150, 25}, {250, 25}}));
    component.TryChangePage("look", 1);
    Step();
    EXPECT_EQ(Places(box), (Corners{{350, 25}, {220, 25}, {350, 95}}));
}

TEST_F(LayoutBoxTest, ItemsLookAsTheirPlaceSays) {
    const char* const fields = R"("layoutTool": { }, "offsetTool": { "enabledOffset": true, "enabledAlpha": true, "enabledPos": true, "curves": {
        "alpha": { "keys": [ { "time": 0, "value": 0 }, { "time": 1, "value": 1 } ] }, "posY": { "keys": [ { "time": 0, "value": 40 }, { "time": 1, "value": 40 } ] } } })";
    auto& box = MakeWidget<ULayoutBox>(Box(fields, 2));
    box.SetAnchoredPosition({-70, 90});  // the place of the box itself does not matter
    Step(2);
    EXPECT_NEAR(box.GetChildren()[0]->RenderOpacity(), 0.043f, 0.001f) << "the curve at an eighth of the box";
    EXPECT_LT(box.GetChildren()[0]->RenderOpacity(), box.GetChildren()[1]->RenderOpacity());
    EXPECT_EQ(Places(box), (Corners{{50, 65}, {150, 65}}));
    box.SetFlipHorizontal(true);
    Step();
    EXPECT_GT(box.GetChildren()[0]->RenderOpacity(), box.GetChildren()[1]->RenderOpacity());
}

TEST_F(LayoutBoxTest, AScrolledBoxIsAsLargeAsItsItems) {
    auto& host = MakeWidget<UScrollRect>(
        R"({ "rect": { "size": [400, 300] }, "components": { "UScrollRect": { "rawContent": { "inside": "Box" }, "scrollTool": { "scrollType": "Vertical" } } },
        "children": [ )" +
        Box(R"("layoutTool": { "layoutType": "Vertical", "rowSpacing": 10 }, "selfAdaptive": true, "adaptiveHeight": true)", 20) + " ] }");
    Step(2);
    EXPECT_EQ(host.Content()->RectSize(), Vector2(400, 1190));
    host.GoToPos({0, 5000}, true);
    EXPECT_EQ(host.Content()->AnchoredPosition().y, 890);
    host.Content()->GetChildren()[0]->SetVisibility(EVisibility::Collapsed);
    Run(1);
    EXPECT_EQ(host.Content()->RectSize().y, 1130);
    EXPECT_EQ(host.Content()->AnchoredPosition().y, 830) << "back to its new edge";
}

TEST_F(LayoutBoxTest, HiddenItemsKeepTheirPlaceAndNothingElse) {
    auto& box = MakeWidget<ULayoutBox>(Box(R"("layoutTool": { "layoutType": "Vertical" })", 5));
    const std::vector<Ref<UWidget>> items = box.GetChildren();
    Step(2);
    for (int i : {0, 1, 2, 3}) items[static_cast<size_t>(i)]->SetVisibility(EVisibility::Hidden);
    Step(2);
    auto lastIsAt = [&] {
        Step();
        return -(box.GetTransform().ToLocal(items[4]->Position()).y - 150 + 25);
    };
    EXPECT_EQ(lastIsAt(), 200);
    items[0]->SetSizeY(80);
    EXPECT_EQ(lastIsAt(), 230);
    items[0]->SetVisibility(EVisibility::Collapsed);
    EXPECT_EQ(lastIsAt(), 150);
    items[1]->SetActive(false);
    EXPECT_EQ(lastIsAt(), 100);
    items[2]->DestroySafely();
    EXPECT_EQ(lastIsAt(), 50);
    items[1]->SetActive(true);
    EXPECT_EQ(lastIsAt(), 100);
    engine::Destroy(&items[3]->GetObject());
    Step();
    EXPECT_EQ(lastIsAt(), 50);
}

}  // namespace
