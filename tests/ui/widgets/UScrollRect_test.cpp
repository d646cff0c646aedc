#include "ui/widgets/UScrollRect.h"

#include <fmt/core.h>

#include "engine/canvas/EventSystem.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/USimpleRect.h"
#include "ui/widgets/EventListeners.h"

using namespace Lumora;

namespace {

class ScrollRectTest : public test::UiTest {
protected:
    /// Makes a view of 400 x 300 that scrolls a content of 400 x 1500.
    UScrollRect& Open(const std::string& fields, engine::Object* parent = nullptr) {
        return MakeWidget<UScrollRect>(
            fmt::format(R"({{ "rect": {{ "size": [400, 300] }}, "components": {{ "UScrollRect": {{ "rawContent": {{ "inside": "Source" }}, {} }} }},
            "children": [ {{ "name": "Source", "rect": {{ "size": [400, 1500] }}, "components": {{ "UWidget": {{}} }} }} ] }})",
                        fields),
            parent);
    }
};

constexpr const char *VERTICAL = R"("scrollTool": { "scrollType": "Vertical" })",
                     *PAGES = R"("scrollTool": { "scrollType": "Vertical", "enabledPagination": true })";

float PlaceOfContent(const UScrollRect& host) { return host.Content()->AnchoredPosition().y; }

TEST_F(ScrollRectTest, WhatIsAskedForWhileItIsOffHappensAtOnceLater) {
    auto& host = Open(PAGES);
    Step();
    EXPECT_FALSE(host.GetObject().FindChild("Source")->IsActive());
    host.SetActive(false);
    host.GoToPos({0, 450}, false);
    host.SetActive(true);
    EXPECT_EQ(PlaceOfContent(host), 450);
    host.SetActive(false);
    host.GoToPage(-1, false);
    host.GoToPos({0, 100}, false);
    host.SetActive(true);
    EXPECT_EQ(PlaceOfContent(host), 1200) << "a page wins";
}

TEST_F(ScrollRectTest, PagesAndAControllerFollowOneAnother) {
    auto& component = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "step", "pages": ["a", "b", "c"] } ] } } })");
    auto& host = Open(std::string(PAGES) + R"(, "pageControllerName": "step")", &component.GetObject());
    Step(2);
    component.TryChangePage("step", 2);
    Run(1);
    EXPECT_EQ(PlaceOfContent(host), 600);
    host.GoToPage(1, false);
    Run(1);
    EXPECT_EQ(component.GetController("step")->CurrentPage().pageIndex, 1);
    EXPECT_EQ(PlaceOfContent(host), 300);
}

TEST_F(ScrollRectTest, ContentThatHasJustBeenFilledHasItsPages) {
    auto& component = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "step", "pages": ["a", "b", "c"] } ] } } })");
    component.TryChangePage("step", 1);
    constexpr const char* PAGE = R"({ "rect": { "size": [400, 300] }, "components": { "UWidget": {} } })";
    auto& host = MakeWidget<UScrollRect>(
        fmt::format(R"({{ "rect": {{ "size": [400, 300] }}, "components": {{ "UScrollRect": {{ "rawContent": {{ "inside": "Source" }}, {},
            "pageControllerName": "step" }} }}, "children": [ {{ "name": "Source", "rect": {{ "size": [400, 0] }}, "components": {{ "ULayoutBox": {{
            "layoutTool": {{ "layoutType": "Vertical" }}, "selfAdaptive": true, "adaptiveHeight": true }} }}, "children": [ {}, {} ] }} ] }})",
                    PAGES, PAGE, PAGE),
        &component.GetObject());
    Run(1);
    EXPECT_EQ(PlaceOfContent(host), 300) << "the controller stood there from the start";
    MakeWidget(PAGE, &host.Content()->GetObject());
    component.TryChangePage("step", 2);
    Run(1);
    EXPECT_EQ(PlaceOfContent(host), 600);
}

TEST_F(ScrollRectTest, ZoomingKeepsTheMiddle) {
    auto& host = Open(R"("scrollTool": { "scrollType": "Both" }, "zoomTool": { "enabledZoom": true, "maxScale": 2 })");
    Step(2);
    host.GoToPos({0, 500}, true);
    const auto middle = [&] { return host.Content()->GetTransform().ToLocal(host.View().ToWorld(host.View().GetRect().Center())); };
    const engine::Vector3 mark = middle();
    float scale = 0;
    host.RegisterToZoomEvent([&](float now) { scale = now; });
    for (float delta : {30.0f, 50.0f, 50.0f}) {
        host.ZoomTool().OnZoom(delta);
        EXPECT_NEAR((middle() - mark).Length(), 0, 0.1);
    }
    EXPECT_EQ(scale, 2);
    host.ZoomTool().SetMinScale(0);
    EXPECT_EQ(host.ZoomTool().MinScale(), 1) << "from 0 there is no way back";
    host.ZoomTool().SetMaxScale(1.5f);
    EXPECT_EQ(host.Content()->GetTransform().LocalScale().x, 1.5f);
}

TEST_F(ScrollRectTest, OneMaskAtATime) {
    auto& host = Open(VERTICAL);
    const engine::Object& view = host.View().GetObject();
    const auto count = [&] { return (view.Get<URectMask>() != nullptr) + static_cast<int>(view.GetAll<UMask>().size()); };
    for (EMaskType type : {EMaskType::Hard, EMaskType::Soft, EMaskType::Rect, EMaskType::Hard, EMaskType::None}) {
        host.MaskTool().SetMaskType(type);
        EXPECT_EQ(count(), type == EMaskType::None ? 0 : 1);
        EXPECT_EQ(host.MaskTool().Mask() != nullptr, type == EMaskType::Hard || type == EMaskType::Soft);
        EXPECT_EQ(host.MaskTool().SoftMask() != nullptr, type == EMaskType::Soft);
        Step();
    }
}

TEST_F(ScrollRectTest, AMaskThatGoesLeavesTheContentAsItWas) {
    auto& host = Open(std::string(VERTICAL) + R"(, "maskTool": { "maskType": "Rect" })");
    auto& button = MakeWidget<UButton>(
        R"({ "rect": { "position": [0, 700], "size": [300, 80] }, "components": { "UButton": { "visibility": "Visible" } }, "children": [
        { "name": "Face", "rect": { "size": [300, 80] }, "components": { "USimpleRect": { "visibility": "Visible" } } } ] })",
        &host.Content()->GetObject());
    int clicks = 0;
    button.onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    const auto* face = button.GetChildWithPath<USimpleRect>("Face");
    Step(2);
    EXPECT_TRUE(face->CanvasRenderer()->ClipArea());
    for (EMaskType type : {EMaskType::None, EMaskType::Rect, EMaskType::Hard}) {
        host.MaskTool().SetMaskType(type);
        Step(2);
        EXPECT_EQ(face->CanvasRenderer()->ClipArea().has_value(), type == EMaskType::Rect);
        host.SetRenderOpacity(0.5f);
        EXPECT_EQ(button.ActualRenderOpacity(), 0.5f) << "it is still a part of the list";
        host.SetRenderOpacity(1);
    }
    Tap(button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollRectTest, AHostThatDoesNotScrollHearsNothing) {
    auto& host = Open(VERTICAL);
    Step();
    const auto* drags = host.GetObject().Get<DragEventListener>();
    ASSERT_TRUE(drags);
    host.ScrollTool().SetScrollType(EScrollType::None);
    EXPECT_FALSE(drags->IsEnabled());
    EXPECT_EQ(host.Content()->RectSize(), Vector2(400, 1500)) << "its content keeps its size";
    host.ScrollTool().SetScrollType(EScrollType::Vertical);
    EXPECT_TRUE(drags->IsEnabled());
}

TEST_F(ScrollRectTest, SettingsWithoutAMeaningAreMistakes) {
    auto& host = Open(R"("scrollTool": { "scrollType": "Vertical", "pagination": "Source:UWidget" }, "zoomTool": { "minScale": 0 })");
    std::string fields;
    host.FindMistakes([&](const std::string& field, const std::string&) { fields += field + " "; });
    EXPECT_EQ(fields, "scrollTool.pagination zoomTool.minScale ");
}

}  // namespace
