#include "engine/scene/Template.h"

#include "engine/scene/Assets.h"
#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Linked : Component {
    Ref<Object> object;
    Ref<Linked> other;
    std::vector<Ref<Linked>> others;
    int value = 0;
    FIELDS(object, other, others, value)
};
REGISTER_COMPONENT(Linked)

using TemplateTest = test::EngineTest;

TEST_F(TemplateTest, ReferencesFollowTheCopyAndOthersStay) {
    Object& outside = MakeObject("outside");
    Object& first = Make(R"({ "name": "Panel", "components": { "Linked": { "object": "Button", "value": 5 } },
        "children": [ { "name": "Button", "layer": "UI", "position": [1, 2], "components": { "Linked": {
            "other": "..", "others": ["/:Linked", "."] } } } ] })");
    first.Children()[0]->Get<Linked>()->object = &outside;
    Object& second = Copy(first);
    Linked *panel = second.Get<Linked>(), *button = second.Children()[0]->Get<Linked>();
    EXPECT_EQ(panel->object, second.Children()[0]);
    EXPECT_EQ(button->other, panel);
    EXPECT_EQ(button->others[1], button);
    EXPECT_EQ(button->object, &outside);
    EXPECT_EQ(button->GetObject().LayerNumber(), static_cast<int>(Layer::UI));
    EXPECT_EQ(button->GetTransform().LocalPosition(), Vector3(1, 2));
}

/// Computes the distance of its target as soon as its fields have been read.
struct Distant {
    Ref<Object> target;
    float distance = 0;
    void Decode() { distance = target ? target->GetTransform().LocalPosition().x : -1; }
    FIELDS(target)
};
struct Distances : Component {
    std::vector<Distant> all;
    FIELDS(all)
};
REGISTER_COMPONENT(Distances)

TEST_F(TemplateTest, FieldsAreDecodedInEachCopy) {
    Object& first =
        Make(R"({ "components": { "Distances": { "all": [ { "target": "Far" } ] } }, "children": [ { "name": "Far", "position": [3, 0] } ] })");
    EXPECT_EQ(first.Get<Distances>()->all[0].distance, 3);
    first.Children()[0]->GetTransform().SetLocalPosition({5, 0});
    Object& second = Copy(first);
    EXPECT_EQ(second.Get<Distances>()->all[0].distance, 5);
    EXPECT_EQ(second.Get<Distances>()->all[0].target, second.Children()[0]);
}

struct Marker : Component {};

TEST_F(TemplateTest, PartsAreCopiedWithoutLeadingBackToTheSource) {
    Object& source = Make(R"({ "name": "Brick", "components": { "Linked": { "other": "Child", "object": "Child" } },
        "children": [ { "name": "Child", "active": false, "components": { "Linked": {} } } ] })");
    source.Add<Marker>();
    Object& ghost =
        CopyParts(source, nullptr, [&](const Component& part) { return &part.Class() == &ClassOf<Marker>() || &part.GetObject() == &source; });
    EXPECT_EQ(ghost.Components().size(), 2u);
    EXPECT_EQ(ghost.Get<Linked>()->object, ghost.Children()[0]);
    EXPECT_EQ(ghost.Get<Linked>()->other, nullptr) << "left out of the copy";
    EXPECT_FALSE(ghost.Children()[0]->IsActiveSelf());
}

TEST_F(TemplateTest, TemplatesBuildOnTemplates) {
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

TEST_F(TemplateTest, BrokenTemplatesNameThePlace) {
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
        {R"({ "components": { "Linked#2": {} } })", "test: components: \"Linked#2\": expected a number from 1 to 1"},
        {R"({ "components": { "Linked": {}, "Linked#2": { "other": "." } } })",
         "test: components.Linked#2.other: \".\" may mean its Linked or its Linked"},
        {R"({ "template": "nowhere" })", "the template \"nowhere\" is missing"},
    };
    for (auto [text, message] : cases) {
        if (std::string_view(message).starts_with("the t")) ExpectLog("there is no Template \"nowhere\"");
        ExpectLog(message);
        Make(text);
    }
}

}  // namespace
