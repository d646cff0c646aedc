// The methods that templates can bind, called as templates call them.
#include "engine/animation/ClipPlayer.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/core/AnimMgr.h"
#include "ui/widgets/FStaticMethod.h"
#include "ui/widgets/ULayoutBox.h"

using namespace Lumora;
using engine::Vector3;

namespace {

class CustomEventTest : public test::UiTest {
protected:
    CustomEventTest()
        : widget_(MakeWidget<UComponent>(R"({ "rect": { "position": [100, 0] }, "components": {
            "UComponent": { "renderOpacity": 0.8, "controllerList": [ { "controllerName": "c", "pages": ["a", "b", "c"] } ] }, "ClipPlayer": {} } })")) {
        Config().quickTweenList = {{.id = "slide", .localPos = {0, -50, 0}, .localPosDuration = 0.3f}, {.id = "fade", .alphaDuration = 0.2f}};
        clip_.length = 1;
        clip_.tracks = {{"", "Transform", "angle", {{0, 0}, {1, 90}}, {}}};
        widget_.GetObject().Get<engine::ClipPlayer>()->AddClip("turn1", &clip_);
        Step();
    }
    ~CustomEventTest() override { EndEngine(); }

    void Call(const char* method, const char* arguments, engine::Handled* thing = nullptr, bool isInstant = false) {
        FStaticMethod bound(method);
        bound.stringData = arguments;
        bound.objectData = FObjectSlot(thing);
        bound.Invoke(widget_, isInstant);
    }

    engine::AnimationClip clip_;
    UComponent& widget_;
};

TEST_F(CustomEventTest, AQuickTweenLeavesOutWhatHasNoTime) {
    const Vector3 own = widget_.LocalPosition();
    Call("DoQuickTweenIn", "slide|0.1|");
    EXPECT_EQ(widget_.LocalPosition(), own + Vector3(0, -50));
    EXPECT_EQ(widget_.RenderOpacity(), 0.8f);
    Run(0.09f);
    EXPECT_EQ(widget_.LocalPosition(), own + Vector3(0, -50));
    Run(0.15f);
    EXPECT_GT(widget_.LocalPosition().y, own.y - 50);
    Run(0.2f);
    EXPECT_EQ(widget_.LocalPosition(), own);

    Call("DoQuickTweenOut", "fade|0|");
    Call("DoQuickTweenIn", "fade|0|");  // shown again, which ends the fade-out
    Run(0.3f);
    EXPECT_EQ(widget_.RenderOpacity(), 0.8f);
    Call("DoQuickTweenOut", "fade|0|", nullptr, true);
    EXPECT_EQ(widget_.RenderOpacity(), 0);
    Call("DoQuickTweenIn", "nothing|0|");
    EXPECT_EQ(widget_.RenderOpacity(), 0);
}

TEST_F(CustomEventTest, ASlideEndsWhereTheWidgetBelongs) {
    const Vector3 own = widget_.LocalPosition();
    widget_.SetSize({300, 200});
    Call("DoQuickTweenIn", "slide|0|");
    Run(0.4f);
    EXPECT_EQ(widget_.LocalPosition(), own) << "it has grown around its middle";

    const std::string item = R"({ "rect": { "size": [100, 50] }, "components": { "UWidget": { "callbackEvents": [
        { "invokeTime": "Show", "staticMethod": { "methodName": "DoQuickTweenIn", "stringData": "slide|0|" } } ] } } })";
    auto& box = MakeWidget<ULayoutBox>(R"({ "rect": { "size": [400, 300] }, "components": { "ULayoutBox": {} }, "children": [ )" + item + ", " +
                                       item + " ] }");
    UWidget& second = *box.GetChildren()[1];
    for (bool isAgain : {false, true}) {
        if (isAgain) second.SetActive(false);
        second.SetActive(true);
        Step();
        EXPECT_LT(second.LocalPosition().y, 100) << "it doesn't appear at the end of its way first";
        Run(0.4f);
        EXPECT_EQ(second.LocalPosition(), Vector3(-50, 125)) << "its box has placed it there";
    }
}

TEST_F(CustomEventTest, PagesGoRound) {
    auto page = [&] { return widget_.GetController("c")->CurrentPage().pageIndex; };
    Call("ChangePageByIndex", "c|2|", &widget_);
    EXPECT_EQ(page(), 2);
    Call("ChangePageNext", "c|", &widget_);
    EXPECT_EQ(page(), 0);
    Call("ChangePageNext", "c|", &widget_);
    EXPECT_EQ(page(), 1);
    Call("ChangePageNext", "x|", &widget_);
    Call("ChangePageNext", "c|");
    EXPECT_EQ(page(), 1);
}

TEST_F(CustomEventTest, AShakeDoesNotBeginTwiceNorAtOnce) {
    Call("ShakePosition", "0.5|10|30|90|", nullptr, true);
    EXPECT_FALSE(AnimMgr::IsTweening(widget_.GetObject(), "ShakePosition"));
    Call("ShakePosition", "0.3|10|30|90|");
    Run(0.2f);
    Call("ShakePosition", "0.3|10|30|90|");
    Run(0.15f);
    EXPECT_FALSE(AnimMgr::IsTweening(widget_.GetObject(), "ShakePosition"));
}

TEST_F(CustomEventTest, ClipsPlayOrStandAtTheirEnd) {
    auto* player = widget_.GetObject().Get<engine::ClipPlayer>();
    auto angle = [&] { return widget_.GetTransform().LocalAngle(); };
    Call("DoAnimationByIndex", "12|0|", player);
    EXPECT_FALSE(player->IsPlaying());
    Call("DoAnimationByIndex", "1|0|", player);
    Run(0.5f);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_GT(angle(), 10);
    Call("StopAnimation", "", player);
    EXPECT_FALSE(player->IsPlaying());
    Call("DoAnimation", "turn1|0|", player, true);
    EXPECT_NEAR(angle(), 90, 0.01f);
    Call("DoSpeedAnimation", "turn1|-1|0|", player, true);
    EXPECT_NEAR(angle(), 0, 0.01f);
}

TEST_F(CustomEventTest, AStartClipPlaysWheneverItsWidgetComesBack) {
    auto* player = widget_.GetObject().Get<engine::ClipPlayer>();
    auto angle = [&] { return widget_.GetTransform().LocalAngle(); };
    player->startClip = "turn1";
    for (bool isObject : {true, false}) {
        auto show = [&](bool isShown) {
            isObject ? widget_.SetActive(isShown) : widget_.SetVisibility(isShown ? EVisibility::Visible : EVisibility::Hidden);
        };
        show(false);
        Run(0.2f);
        show(true);
        EXPECT_NEAR(angle(), 0, 0.01f) << "not for one frame as it went";
        Run(0.5f);
        EXPECT_GT(angle(), 10);
        Run(1);
        EXPECT_NEAR(angle(), 90, 0.01f);
    }
}

TEST_F(CustomEventTest, ObjectsAreSwitched) {
    auto& other = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {} } })");
    Call("DoActive", "0|", &other.GetObject());
    EXPECT_FALSE(other.GetObject().IsActiveSelf());
    Call("DoActive", "1|", &other.GetObject());
    EXPECT_TRUE(other.GetObject().IsActiveSelf());
}

TEST_F(CustomEventTest, ItemsOfABoxComeAndGo) {
    auto& box = MakeWidget<ULayoutBox>(
        R"({ "rect": { "size": [100, 50] }, "components": { "ULayoutBox": { "offsetTool": { "enabledOffset": true, "playAutomatically": false,
            "start": { "enabled": true, "added": { "alpha": { "keys": [ { "time": 0, "value": -1 }, { "time": 0.2 } ] } } },
            "end": { "enabled": true, "added": { "alpha": { "keys": [ { "time": 0 }, { "time": 0.2, "value": -1 } ] } } } } } },
        "children": [ { "rect": {}, "components": { "UWidget": {} } } ] })");
    Step(2);
    const UWidget& item = *box.GetChildren()[0];
    Call("PlayStartOffsetAnim", "0|0|0|", &box, true);
    Step();
    EXPECT_EQ(item.RenderOpacity(), 1) << "nothing comes at once";
    Call("PlayStartOffsetAnim", "0|0|0|", &box);
    Step();
    EXPECT_LT(item.RenderOpacity(), 0.5f);
    Run(0.3f);
    EXPECT_EQ(item.RenderOpacity(), 1);
    Call("PlayEndOffsetAnim", "0|0|0|", &box);
    Run(0.3f);
    EXPECT_EQ(item.RenderOpacity(), 0);
}

}  // namespace
