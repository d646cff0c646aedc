// Small components that fit widgets to what is around them.
#include "engine/system/Input.h"
#include "support/ui/UiTest.h"
#include "ui/framework/widgets/UFollowZoom.h"
#include "ui/framework/widgets/UGyroController.h"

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
    auto& parent = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {}, "UGyroController": { "enabledPosGyro": true, "enabledRotGyro": true, "yRotCurve": { "keys": [[0, 10], [1, 10]] },
        "offsetList": ["Far", "Near"] } }, "children": [ { "name": "Far", "rect": {}, "components": { "UWidget": {} } }, { "name": "Near", "rect": { "position": [7, 0] }, "components": { "UWidget": {} } } ] })");
    Step(2);
    EXPECT_EQ(parent.GetChildWithPath("Near")->LocalPosition(), Vector3(17, -20));
    EXPECT_EQ(parent.GetChildWithPath("Far")->LocalPosition(), Vector3(5, -10));
    EXPECT_NEAR(parent.GetChildWithPath("Far")->GetTransform().LocalRotation().ToEuler().y, 355, 0.01f);
    parent.GetChildWithPath("Near")->SetLocalPos({});
    Step();
    EXPECT_EQ(parent.GetChildWithPath("Near")->LocalPosition(), Vector3());  // nothing new: nothing moves
    engine::Input::GetExtras().tilt = nullptr;
}

}  // namespace
