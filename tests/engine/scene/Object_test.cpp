#include "engine/scene/Object.h"

#include "engine/scene/Assets.h"
#include "engine/scene/Operation.h"
#include "engine/system/Files.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

struct Linked : Component {
    Ref<Object> object;
    Ref<Linked> other;
    std::vector<Ref<Linked>> others;
    Operation onPress;
    int value = 0;
    int pressed = 0;

    void Press() { ++pressed; }
    static std::vector<ComponentOperation> Operations() { return {OPERATION(Linked, Press)}; }
    FIELDS(object, other, others, onPress, value)
};
REGISTER_COMPONENT(Linked)

using ObjectTest = test::EngineTest;

TEST_F(ObjectTest, ReparentingKeepsTheWorldPlaceOrTheLocalOne) {
    Object &parent = MakeObject("p"), &child = MakeObject("c");
    parent.GetTransform().SetLocalPosition({10, 0});
    parent.GetTransform().SetLocalAngle(90);
    parent.GetTransform().SetLocalScale({2, 2, 2});
    child.GetTransform().SetLocalPosition({1, 2});
    child.SetParent(&parent);
    EXPECT_NEAR(Distance(child.GetTransform().Position(), {1, 2}), 0, 1e-4f);
    EXPECT_NEAR(child.GetTransform().Scale().x, 1, 1e-5f);
    child.SetParent(nullptr);
    child.SetParent(&parent, Place::KeepLocal);
    EXPECT_NEAR(Distance(child.GetTransform().Position(), {6, 2}), 0, 1e-3f);
    ExpectLog("cannot become a child of its own child");
    parent.SetParent(&child);
    parent.GetTransform().SetPosition({0, 0});
    EXPECT_NEAR(Distance(child.GetTransform().Position(), {-4, 2}), 0, 1e-3f) << "visible in the same call";
}

TEST_F(ObjectTest, LooksUpObjectsAndComponents) {
    Object& root = Make(R"({ "name": "SkipButton", "tag": "Pipe", "components": { "Linked": {} }, "children": [
        { "name": "Text", "components": { "Linked": {} } },
        { "name": "Off", "active": false, "children": [ { "name": "Deep", "components": { "Linked": {} } } ] } ] })");
    EXPECT_EQ(FindObject("SkipButton/Text"), root.Children()[0]);
    EXPECT_EQ(FindObject("Deep"), nullptr);
    EXPECT_EQ(root.FindChild("Off/Deep")->GetInParents<Linked>(), root.Get<Linked>());
    EXPECT_EQ(root.GetAllInChildren<Linked>().size(), 2u);
    EXPECT_EQ(root.GetAllInChildren<Linked>(Inactive::Included).size(), 3u);
    EXPECT_EQ(FindObjectsWithTag("Pipe"), std::vector{&root});
    EXPECT_EQ(FindComponent<Linked>(), root.Get<Linked>());
    root.Children()[0]->MoveToLast();
    EXPECT_TRUE(root.FindChild("Text")->IsLastSibling());
}

TEST_F(ObjectTest, ReferencesFollowTheCopyAndOthersStay) {
    Object& outside = MakeObject("outside");
    Object& first = Make(R"({ "name": "Panel", "components": { "Linked": { "object": "Button", "value": 5 } },
        "children": [ { "name": "Button", "layer": "UI", "position": [1, 2], "components": { "Linked": {
            "other": "..", "others": ["/:Linked", "."], "onPress": { "component": "..", "name": "Press" } } } } ] })");
    first.Children()[0]->Get<Linked>()->object = &outside;
    Object& second = Copy(first);
    Linked *panel = second.Get<Linked>(), *button = second.Children()[0]->Get<Linked>();
    EXPECT_EQ(panel->object, second.Children()[0]);
    EXPECT_EQ(button->other, panel);
    EXPECT_EQ(button->others[1], button);
    EXPECT_EQ(button->object, &outside);
    EXPECT_EQ(button->GetObject().LayerNumber(), static_cast<int>(Layer::UI));
    EXPECT_EQ(button->GetTransform().LocalPosition(), Vector3(1, 2));
    button->onPress();
    EXPECT_EQ(panel->pressed, 1);
    EXPECT_EQ(first.Get<Linked>()->pressed, 0);
}

TEST_F(ObjectTest, TemplatesBuildOnTemplates) {
    SetFileText(FileRoot::Content, "templates/brick.json", R"({ "name": "Brick", // the common part
        "components": { "Linked": { "value": 1 } }, "children": [ { "name": "Root", "children": [ { "name": "Text" } ] } ] })");
    Object& strong = Make(R"({ "template": "brick", "name": "Strong", "components": { "Linked": { "value": 2 }, "Linked#2": {} },
        "at": { "Root/Text": { "active": false } }, "children": [ { "name": "Rim" } ] })");
    EXPECT_EQ(strong.Name(), "Strong");
    EXPECT_EQ(strong.GetAll<Linked>().size(), 2u);
    EXPECT_EQ(strong.Get<Linked>()->value, 2);
    EXPECT_FALSE(strong.FindChild("Root/Text")->IsActiveSelf());
    EXPECT_NE(strong.FindChild("Rim"), nullptr);
    EXPECT_EQ(Copy(*Load<Template>("brick")).Get<Linked>()->value, 1);
}

TEST_F(ObjectTest, BrokenTemplatesNameThePlace) {
    const char* cases[][2] = {
        {R"({ "components": { "Linkd": {} } })", "test: components: there is no component class \"Linkd\""},
        {R"({ "components": { "Linked": { "value": "x" } } })", "test: components.Linked.value: expected a whole number"},
        {R"({ "children": [ { "components": { "Linked": { "object": "../Nobody" } } } ] })",
         "test: children[0].components.Linked.object: there is no object \"../Nobody\""},
        {R"({ "position": [1, 2], "rotatoin": 5 })", "test: rotatoin: unknown key"},
        {R"({ "template": "nowhere" })", "no template \"nowhere\""},
    };
    for (auto [text, message] : cases) {
        if (std::string_view(message).starts_with("no t")) ExpectLog("there is no Template \"nowhere\"");
        ExpectLog(message);
        Make(text);
    }
}

struct Manager : Component {
    static Ref<Manager> instance;
    void OnCreated() override {
        if (instance) Destroy(&GetObject());
        else instance = this;
    }
    void OnDestroyed() override {
        if (instance == this) instance = nullptr;
    }
};
Ref<Manager> Manager::instance;
REGISTER_COMPONENT(Manager)

TEST_F(ObjectTest, TheOldSceneGoesBeforeTheNewOneIsCreated) {
    const char* scene = R"({ "objects": [ { "name": "M", "components": { "Manager": {} } } ] })";
    SetFileText(FileRoot::Content, "scenes/A.json", scene);
    SetFileText(FileRoot::Content, "scenes/B.json", scene);
    auto first = LoadScene("A");
    Step();
    EXPECT_TRUE(first->IsDone());
    Ref<Manager> old = Manager::instance;
    ASSERT_NE(old, nullptr);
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

    ExpectLog("scene \"C\" cannot be loaded");
    EXPECT_TRUE(LoadScene("C")->HasFailed());
    Step();
    EXPECT_EQ(CurrentScene().Name(), "B");
}

}  // namespace
