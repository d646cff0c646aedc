#include "engine/animation/Animator.h"
#include "engine/animation/ClipCheck.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Assets.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Meter : Component {
    float value = 0;
    int told = 0;
    void OnAnimationWrote() override { ++told; }
    std::vector<std::string> rung;
    void Ring() { rung.push_back("ring"); }
    void Stop() { rung.push_back("stop"); }
    static std::vector<ComponentOperation> Operations() { return {OPERATION(Meter, Ring), OPERATION(Meter, Stop)}; }
    FIELDS(value)
};
REGISTER_COMPONENT(Meter)

/// Enables or disables itself when a clip has written `shown`, as widgets do with their visibility.
struct Hiding : Component {
    float shown = 1;
    void OnAnimationWrote() override { SetEnabled(shown > 0.5f); }
    FIELDS(shown)
};
REGISTER_COMPONENT(Hiding)

struct AnimationTest : test::EngineTest {
    AnimationTest() {
        Clip("up",
             R"({ "length": 1, "tracks": [ { "object": "Part", "component": "Meter", "field": "value", "keys": [[0, 0, 10, 10], [1, 10, 10, 10]] },
                       { "component": "Transform", "field": "position.x", "keys": [[0, 0, 1, 1], [1, 1, 1, 1]] } ] })");
        Clip("spin",
             R"({ "length": 0.5, "loops": true, "tracks": [ { "object": "Part", "component": "Meter", "field": "value", "keys": [[0, 100]] } ] })");
    }
    void Clip(const std::string& name, std::string text) {
        SetFileText(FileRoot::Content, (name == "graph" ? "animators/" : "animations/") + name + ".json", std::move(text));
    }

    Object& object = Make(R"({ "children": [ { "name": "Part", "components": { "Meter": {} } } ] })");
    Meter& meter = *object.FindChild("Part")->Get<Meter>();
};

TEST_F(AnimationTest, ClipsWriteFieldsAndLeaveTheirLastPose) {
    auto& player = object.Add<ClipPlayer>();
    player.AddClip("up", Load<AnimationClip>("up"));
    player.AddClip("spin", Load<AnimationClip>("spin"));
    player.Play("up");
    Run(0.5f);
    EXPECT_NEAR(meter.value, 5, 0.2f);
    EXPECT_NEAR(object.GetTransform().LocalPosition().x, 0.5f, 0.02f);
    int told = meter.told;
    Step();
    EXPECT_EQ(meter.told, told + 1);
    player.PlayQueued("spin");
    Run(0.45f);
    EXPECT_TRUE(player.IsPlaying("up"));
    Run(0.1f);
    EXPECT_EQ(meter.value, 100);
    EXPECT_EQ(object.GetTransform().LocalPosition().x, 1);
    player.Stop();
    player.Pose("up", 0.2f);
    EXPECT_NEAR(meter.value, 2, 1e-4f);
    player.Find("up")->speed = -1;
    player.Play("up");
    Run(0.5f);
    EXPECT_NEAR(meter.value, 5, 0.2f);
    Run(1);
    EXPECT_EQ(meter.value, 0);
}

TEST_F(AnimationTest, ClipsWriteTheMaterialOfOneRenderer) {
    auto& renderer = object.Add<MeshRenderer>();
    auto& player = object.Add<ClipPlayer>();
    Clip("tint", R"({ "tracks": [ { "component": "MeshRenderer", "field": "material._Glow", "keys": [[0, 3]] },
                                  { "component": "MeshRenderer", "field": "material._Tint.g", "keys": [[0, 0.5]] } ] })");
    player.AddClip("tint", Load<AnimationClip>("tint"));
    EXPECT_TRUE(renderer.properties.IsEmpty());
    player.Pose("tint", 0);
    ASSERT_TRUE(renderer.properties.FindNumbers(PropertyId("_Tint")));
    EXPECT_EQ(*renderer.properties.FindNumbers(PropertyId("_Tint")), (Vector4{0, 0.5f, 0, 0}));
    EXPECT_EQ(renderer.properties.FindNumbers(PropertyId("_Glow"))->x, 3);
}

TEST_F(AnimationTest, AClipBringsBackWhatItHid) {
    auto& hiding = object.Add<Hiding>();
    auto& player = object.Add<ClipPlayer>();
    for (const char* shown : {"0", "1"}) {
        Clip(shown, std::string(R"({ "tracks": [ { "component": "Hiding", "field": "shown", "keys": [[0, )") + shown + "]] } ] }");
        player.AddClip(shown, Load<AnimationClip>(shown));
    }
    player.Pose("0", 0);
    EXPECT_FALSE(hiding.IsEnabled());
    player.Pose("1", 0);
    EXPECT_TRUE(hiding.IsEnabled());
}

TEST_F(AnimationTest, ClipsCallOperationsOnceEachTimeTheyPassThem) {
    const std::string calls = R"("calls": [ { "time": 0, "object": "Part", "component": "Meter", "operation": "Ring" },
                                            { "time": 0.5, "object": "Part", "component": "Meter", "operation": "Stop" } ] })";
    Clip("once", R"({ "length": 0.5, )" + calls);
    Clip("round", R"({ "length": 0.75, "loops": true, )" + calls);
    auto& player = object.Add<ClipPlayer>();
    for (const char* name : {"once", "round"}) player.AddClip(name, Load<AnimationClip>(name));
    using Words = std::vector<std::string>;
    player.Pose("once", 0.2f);
    EXPECT_EQ(meter.rung, Words{}) << "a pose alone calls nothing";
    player.Play("once");
    for (int i = 0; i < 4; ++i) Step(1, 0.25f);
    EXPECT_EQ(std::exchange(meter.rung, {}), (Words{"ring", "stop"}));
    player.Play("round");
    for (int i = 0; i < 5; ++i) Step(1, 0.25f);
    EXPECT_EQ(std::exchange(meter.rung, {}), (Words{"ring", "stop", "ring"}));
    player.Stop();

    Clip("graph", R"({ "states": [ { "name": "Bell", "clip": "once" } ] })");
    auto& animator = object.Add<Animator>();
    animator.SetEnabled(false);
    animator.graph = Load<AnimatorGraph>("graph");
    animator.SetEnabled(true);
    for (int i = 0; i < 4; ++i) animator.Advance(0.25f);
    EXPECT_EQ(meter.rung, (Words{"ring", "stop"}));
}

TEST_F(AnimationTest, AnAnimatorFollowsItsTransitions) {
    Clip("graph", R"({ "start": "Idle", "states": [ { "name": "Idle", "clip": "spin" }, { "name": "Hit", "clip": "up" }, { "name": "Hiding" } ],
        "transitions": [ { "to": "Hit", "trigger": "hit" }, { "from": "Hit", "to": "Idle", "atEnd": true },
                         { "from": "Idle", "to": "Hiding", "parameter": "Hiding" }, { "from": "Hiding", "to": "Idle", "parameter": "Hiding", "equals": 0 } ] })");
    auto& animator = object.Add<Animator>();
    animator.SetEnabled(false);
    animator.graph = Load<AnimatorGraph>("graph");
    animator.SetEnabled(true);
    EXPECT_EQ(animator.StateName(), "Idle");
    animator.SetTrigger("hit");
    animator.Advance(0);
    EXPECT_EQ(animator.StateName(), "Hit");
    Run(0.5f);
    EXPECT_NEAR(meter.value, 5, 0.3f);
    Run(0.6f);
    EXPECT_EQ(animator.StateName(), "Idle");
    animator.SetBool("Hiding", true);
    Step();
    EXPECT_EQ(animator.StateName(), "Hiding");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(animator.StateName(), "Idle");
    Step();
    EXPECT_EQ(animator.StateName(), "Hiding") << "parameters are kept";
    ExpectLog("has no parameter \"jump\"");
    animator.SetTrigger("jump");
    animator.SetTrigger("jump");
    ExpectLog("has no state \"Nowhere\"");
    animator.Play("Nowhere");
}

TEST_F(AnimationTest, AFadeTurnsTheShortWayRound) {
    Clip("left", R"({ "tracks": [ { "component": "Transform", "field": "angle", "keys": [[0, 10]] } ] })");
    Clip("right", R"({ "tracks": [ { "component": "Transform", "field": "angle", "keys": [[0, -10]] } ] })");
    auto& player = object.Add<ClipPlayer>();
    for (const char* name : {"left", "right"}) player.AddClip(name, Load<AnimationClip>(name));
    player.Play("right");
    Step();
    player.CrossFade("left", 0.2f);
    for (int frame = 0; frame < 20; ++frame) {
        Step();
        EXPECT_LE(std::abs(std::remainder(object.GetTransform().LocalAngle(), 360.0f)), 10.1f);
    }
    EXPECT_NEAR(object.GetTransform().LocalAngle(), 10, 0.1f);
}

TEST_F(AnimationTest, TheCheckerNamesClipsThatNobodyWouldSee) {
    Object& onCanvas = Make(R"({ "rect": {}, "children": [ { "name": "Part", "rect": {}, "components": { "Meter": {} } } ] })");
    auto check = [&](const std::string& name, const std::string& track, const Object& player) {
        Clip(name, R"({ "tracks": [ { )" + track + " } ] }");
        CheckClip(*Load<AnimationClip>(name), {&player});
    };
    const std::string place = R"("object": "Part", "component": "Transform", "field": "position.x", "keys": )";
    check("cells", place + "[[0, 0], [1, 0.5]]", object);
    check("pixels", place + "[[0, 0], [1, 90]]", onCanvas);
    CheckClip(*Load<AnimationClip>("up"), {&object});
    ExpectLog("90 cells away, far off the screen");
    CheckClip(*Load<AnimationClip>("pixels"), {&object});
    ExpectLog("by only 0.5 pixels");
    CheckClip(*Load<AnimationClip>("cells"), {&onCanvas});
    ExpectLog("no object that plays this clip has Meter.value in its child \"Prat\"");
    check("misspelt part", R"("object": "Prat", "component": "Meter", "field": "value", "keys": [[0, 1]])", object);
    ExpectLog("no object that plays this clip has Transform.postion.x");
    check("misspelt place", R"("component": "Transform", "field": "postion.x", "keys": [[0, 1]])", object);
    ExpectLog("no object that plays this clip has Meter.valeu");
    check("misspelt field", R"("object": "Part", "component": "Meter", "field": "valeu", "keys": [[0, 1]])", object);
    ExpectLog("calls[1]: Meter has no operation \"Rign\"");
    Clip("misspelt call", R"({ "calls": [ { "object": "Part", "component": "Meter", "operation": "Ring" },
        { "object": "Part", "component": "Meter", "operation": "Rign" } ] })");
    CheckClip(*Load<AnimationClip>("misspelt call"), {&object});
}

}  // namespace
