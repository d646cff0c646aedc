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
    MakeObject("Text", root.FindChild("Off"));
    EXPECT_EQ(FindObject("Off/Text"), nullptr) << "inactive";
    EXPECT_EQ(FindObject("Button/Text"), nullptr) << "half a name";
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

struct Marker : Component {};

TEST_F(ObjectTest, PartsAreCopiedWithoutLeadingBackToTheSource) {
    Object& source = Make(R"({ "name": "Brick", "components": { "Linked": { "other": "Child", "object": "Child" } },
        "children": [ { "name": "Child", "active": false, "components": { "Linked": {} } } ] })");
    source.Add<Marker>();
    Object& ghost = CopyParts(source, nullptr, [&](const Component& part) {
        return &part.Class() == &ClassOf<Marker>() || &part.GetObject() == &source;
    });
    EXPECT_EQ(ghost.Components().size(), 2u);
    EXPECT_EQ(ghost.Get<Linked>()->object, ghost.Children()[0]);
    EXPECT_EQ(ghost.Get<Linked>()->other, nullptr) << "left out of the copy";
    EXPECT_FALSE(ghost.Children()[0]->IsActiveSelf());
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
        {R"({ "name": 5 })", "test: name: expected a text"},
        {R"({ "layer": "Brik" })", "test: layer: expected a Layer, found \"Brik\""},
        {R"({ "children": { "name": "a" } })", "test: children: expected a list"},
        {R"({ "children": [ {} ], "at": { "Object": 5 } })", "test: at.Object: expected an object"},
        {R"({ "components": { "Linked#2": {} } })", "test: components: \"Linked#2\": the next Linked is number 1"},
        {R"({ "components": { "Linked": { "onPress": { "component": ".", "name": "Pres" } } } })",
         "test: components.Linked.onPress: Linked has no operation \"Pres\""},
        {R"({ "components": { "Linked": {}, "Linked#2": { "other": "." } } })", "test: components.Linked#2.other: \".\" may mean Linked or Linked"},
        {R"({ "template": "nowhere" })", "no template \"nowhere\""},
    };
    for (auto [text, message] : cases) {
        if (std::string_view(message).starts_with("no t")) ExpectLog("there is no Template \"nowhere\"");
        ExpectLog(message);
        Make(text);
    }
}

struct Rule : DataAsset {
    int value = 0;
    AssetRef<Rule> next;
    FIELDS(value, next)
};
REGISTER_DATA_ASSET(Rule)

TEST_F(ObjectTest, DataAssetsAreSharedAndKeptWhileSomebodyHoldsThem) {
    SetFileText(FileRoot::Content, "rules/a.json", R"({ "value": 1, "next": "rules/b" })");
    SetFileText(FileRoot::Content, "rules/b.json", R"({ "value": 2 })");
    EXPECT_EQ(LoadFolder<Rule>("rules").size(), 2u);
    AssetRef<Rule> held = Load<Rule>("rules/a");
    EXPECT_EQ(held->next, Load<Rule>("rules/b"));
    auto own = CopyRecord(*held);
    own->value = 5;
    EXPECT_EQ(held->value, 1);
    EXPECT_EQ(DropUnusedAssets(), 0);
    own.reset();
    held = nullptr;
    EXPECT_EQ(DropUnusedAssets(), 2) << "the second was held by the first";

    SetFileText(FileRoot::Content, "rules/b.json", R"({ "next": "rules/a" })");
    ExpectLog("the Rule \"rules/a\" needs itself");
    ExpectLog("rules/b.json: next: there is no asset \"rules/a\"");
    ExpectLog("rules/a.json: next: there is no asset \"rules/b\"");
    EXPECT_EQ(Load<Rule>("rules/a"), nullptr);
}

struct Manager : Component {
    static Ref<Manager> instance;
    void OnCreated() override {
        seesAll = FindObject("Last") != nullptr;
        if (instance) Destroy(&GetObject());
        else instance = this;
    }
    void OnDestroyed() override {
        if (instance == this) instance = nullptr;
    }
    bool seesAll = false;
};
Ref<Manager> Manager::instance;
REGISTER_COMPONENT(Manager)

TEST_F(ObjectTest, TheOldSceneGoesBeforeTheNewOneIsCreated) {
    const char* scene = R"({ "objects": [ { "name": "M", "components": { "Manager": {} } }, { "name": "Last" } ] })";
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

TEST_F(ObjectTest, ALoadThatComesToNothingLeavesTheOldSceneAndSaysSo) {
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

TEST_F(ObjectTest, TheLastMomentsStillFindTheirAssets) {
    struct Holder : Component {
        AssetRef<Rule> rule;
        int* seen = nullptr;
        void OnDestroyed() override { *seen = rule ? rule->value : -1; }
    };
    SetFileText(FileRoot::Content, "rules/a.json", R"({ "value": 3 })");
    int seen = 0;
    auto& holder = MakeObject("o").Add<Holder>();
    holder.rule = Load<Rule>("rules/a");
    holder.seen = &seen;
    EndEngine();
    EXPECT_EQ(seen, 3);
}

}  // namespace
