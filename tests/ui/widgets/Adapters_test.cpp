// Small helpers of widgets: zoom, tilt, a pause after each click, and room for the on-screen keyboard.
#include "engine/system/Input.h"
#include "support/ui/UiTest.h"
#include "ui/widgets/UClickProtector.h"
#include "ui/widgets/UFollowZoom.h"
#include "ui/widgets/UGyroController.h"
#include "ui/widgets/UKeyboardAdapter.h"

using namespace Lumora;
using engine::Vector3;

namespace {

using AdapterTest = test::UiTest;

TEST_F(AdapterTest, ZoomFollowsTheSizeAbove) {
    auto& parent = MakeWidget(R"({ "rect": { "size": [150, 120] }, "components": { "UWidget": {} }, "children": [
        { "name": "Child", "rect": {}, "components": { "UFollowZoom": { "baseParentSize": [100, 100] } } } ] })");
    auto& zoom = *parent.GetObject().FindChild("Child")->Get<UFollowZoom>();
    auto scale = [&] { return zoom.GetTransform().LocalScale(); };
    EXPECT_EQ(scale(), Vector3(1.5f, 1.5f, 1));
    zoom.SetAspectRatio(false);
    EXPECT_EQ(scale(), Vector3(1.5f, 1.2f, 1));
    parent.SetSizeX(80);
    EXPECT_EQ(scale(), Vector3(0.8f, 1.2f, 1));
    zoom.zoomSnapList = {{0.7f, 0.9f, 0.5f}};
    zoom.RefreshZoom();
    EXPECT_EQ(scale().x, 0.5f);
    zoom.SetEnabled(false);
    EXPECT_EQ(scale(), Vector3(1, 1, 1));
}

TEST_F(AdapterTest, TiltMovesTheLastMost) {
    Vector3 tilt{0.25f, -1, 0};
    engine::Input::GetExtras().tilt = [&] { return tilt; };
    auto& parent = MakeWidget(
        R"({ "rect": {}, "components": { "UWidget": {}, "UGyroController": { "enabledPosGyro": true, "enabledRotGyro": true, "yRotCurve": { "keys": [[0, 10], [1, 10]] },
        "offsetList": ["Far", "Near"] } }, "children": [ { "name": "Far", "rect": {}, "components": { "UWidget": {} } }, { "name": "Near", "rect": { "position": [7, 0] }, "components": { "UWidget": {} } } ] })");
    Step(2);
    EXPECT_EQ(parent.GetChildWithPath("Near")->LocalPosition(), Vector3(17, -20));
    EXPECT_EQ(parent.GetChildWithPath("Far")->LocalPosition(), Vector3(5, -10));
    EXPECT_NEAR(parent.GetChildWithPath("Far")->GetTransform().LocalRotation().ToEuler().y, 355, 0.01f);
    parent.GetChildWithPath("Near")->SetLocalPos({});
    Step();
    EXPECT_EQ(parent.GetChildWithPath("Near")->LocalPosition(), Vector3());  // the tilt is the same, so that nothing moves
    engine::Input::GetExtras().tilt = nullptr;
}

TEST_F(AdapterTest, AButtonRestsAfterEachClick) {
    auto& button = MakeWidget<UButton>(R"({ "rect": {}, "components": { "UButton": {}, "UClickProtector": {} },
        "children": [ { "rect": {}, "components": { "URayBox": { "visibility": "Visible" } } } ] })");
    int clicks = 0;
    button.onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    Step();
    Tap(button);
    Run(0.5f);
    Tap(button);
    EXPECT_EQ(clicks, 1);
    Run(0.6f);
    Tap(button);
    EXPECT_EQ(clicks, 2);
    Step();
    EXPECT_FALSE(button.Interactable());
    button.GetObject().Get<UClickProtector>()->SetEnabled(false);
    EXPECT_TRUE(button.Interactable());
}

TEST_F(AdapterTest, APanelStandsOnTheKeyboard) {
    bool isVisible = false;
    engine::Input::GetExtras().isKeyboardVisible = [&] { return isVisible; };
    engine::Input::GetExtras().keyboardHeight = [] { return 640.0f; };
    auto& panel = MakeWidget(
        R"({ "rect": { "size": [600, 400], "position": [0, -700] }, "components": { "UWidget": { "enabledConstrainToScreen": true }, "UKeyboardAdapter": {} } })");
    auto& high = MakeWidget(R"({ "rect": { "size": [600, 400], "position": [0, 500] }, "components": { "UWidget": {}, "UKeyboardAdapter": {} } })");
    Step();
    auto bottom = [](const UWidget& widget) { return widget.LocalPosition().y - widget.RectSize().y / 2 + 960; };
    isVisible = true;
    Step(2);
    EXPECT_NEAR(bottom(panel), 640, 0.01f);
    EXPECT_NEAR(bottom(high), 1260, 0.01f);
    isVisible = false;
    Step(2);
    EXPECT_EQ(panel.AnchoredPosition(), Vector3(0, -700));
    EXPECT_EQ(panel.GetRectTransform()->AnchorMin(), engine::Vector2(0.5f, 0.5f));
    EXPECT_TRUE(panel.EnabledConstrainToScreen());
    engine::Input::GetExtras() = {};
}

}  // namespace
