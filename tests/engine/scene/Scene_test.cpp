#include "engine/scene/Scene.h"

#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Manager : Component {
    static Ref<Manager> instance;
    void OnCreated() override {
        seesAll = last && last->IsActive();
        if (instance) Destroy(&GetObject());
        else instance = this;
    }
    void OnDestroyed() override {
        if (instance == this) instance = nullptr;
    }
    Ref<Object> last;
    bool seesAll = false;
    FIELDS(last)
};
Ref<Manager> Manager::instance;
REGISTER_COMPONENT(Manager)

using SceneLifecycle = test::EngineTest;

TEST_F(SceneLifecycle, TheOldSceneGoesBeforeTheNewOneIsCreated) {
    const char* scene = R"({ "objects": [ { "name": "M", "components": { "Manager": { "last": "/Last" } } }, { "name": "Last" } ] })";
    SetFileText(FileRoot::Content, "scenes/A.json", scene);
    SetFileText(FileRoot::Content, "scenes/B.json", scene);
    auto first = LoadScene("A");
    Step();
    EXPECT_TRUE(first->IsDone());
    Ref<Manager> old = Manager::instance;
    ASSERT_NE(old, nullptr);
    EXPECT_TRUE(old->seesAll) << "every object is active before the first moment";
    MakeObject("kept").KeepThroughSceneChanges();

    auto held = LoadScene("B", Activation::HeldBack);
    Step(3);
    EXPECT_TRUE(held->IsReady());
    EXPECT_NE(old, nullptr);
    held->AllowActivation();
    held->AllowActivation();
    Step();
    EXPECT_EQ(old, nullptr);
    ASSERT_NE(Manager::instance, nullptr);
    EXPECT_TRUE(Manager::instance->GetObject().IsActive());
    EXPECT_NE(FindObject("kept"), nullptr);
    EXPECT_EQ(CurrentScene().Name(), "B");
}

/// Counts the enabled trails. A trail is a child of a `Ball`, which moves it to the root of the scene when the ball is disabled.
struct Trail : Component {
    static int trails;
    void OnEnabled() override { ++trails; }
    void OnFrame() override {}
    void OnDisabled() override { --trails; }
};
int Trail::trails = 0;

struct Ball : Component {
    void OnDisabled() override { GetObject().Children()[0]->SetParent(nullptr); }
};

TEST_F(SceneLifecycle, WhatLeavesItsParentWhileTheSceneGoesGoesToo) {
    SetFileText(FileRoot::Content, "scenes/Next.json", R"({ "objects": [] })");
    Object& ball = MakeObject("ball");
    MakeObject("trail", &ball).Add<Trail>();
    ball.Add<Ball>();
    LoadScene("Next");
    Step(2);
    EXPECT_EQ(Trail::trails, 0);
    EXPECT_TRUE(AllRoots().empty());
}

TEST_F(SceneLifecycle, ALoadThatComesToNothingLeavesTheOldSceneAndSaysSo) {
    SetFileText(FileRoot::Content, "scenes/Good.json", R"({ "objects": [ { "name": "good" } ] })");
    SetFileText(FileRoot::Content, "scenes/Bad.json", R"({ "objects": [ {}, { "components": { "Nothing": {} } } ] })");
    Object& old = MakeObject("old");
    auto held = LoadScene("Good", Activation::HeldBack);
    ExpectLog("scene \"None\" cannot be loaded");
    EXPECT_TRUE(LoadScene("None")->HasFailed());
    ExpectLog("scene \"Bad\" cannot be loaded: scenes/Bad.json: objects[1].components: there is no component class \"Nothing\"");
    EXPECT_TRUE(LoadScene("Bad")->HasFailed());
    Step();
    EXPECT_EQ(FindObject("old"), &old);
    EXPECT_FALSE(held->IsDone()) << "a failed load replaces nothing";

    auto second = LoadScene("Good", Activation::HeldBack);
    EXPECT_TRUE(held->IsDone() && held->HasFailed()) << "who waits for the first one goes on";
    second->AllowActivation();
    Step();
    EXPECT_EQ(AllRoots().size(), 1u);
    EXPECT_TRUE(second->IsDone() && !second->HasFailed());
}

}  // namespace
