#include "engine/scene/Object.h"

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

struct Part : Component {};
REGISTER_COMPONENT(Part)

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
    Object& root = Make(R"({ "name": "SkipButton", "tag": "Pipe", "components": { "Part": {} }, "children": [
        { "name": "Text", "components": { "Part": {} } },
        { "name": "Off", "active": false, "children": [ { "name": "Deep", "components": { "Part": {} } } ] } ] })");
    EXPECT_EQ(FindObject("SkipButton/Text"), root.Children()[0]);
    EXPECT_EQ(FindObject("Deep"), nullptr);
    MakeObject("Text", root.FindChild("Off"));
    EXPECT_EQ(FindObject("Off/Text"), nullptr) << "inactive";
    EXPECT_EQ(FindObject("Button/Text"), nullptr) << "half a name";
    EXPECT_EQ(root.FindChild("Off/Deep")->GetInParents<Part>(), root.Get<Part>());
    EXPECT_EQ(root.GetAllInChildren<Part>().size(), 2u);
    EXPECT_EQ(root.GetAllInChildren<Part>(Inactive::Included).size(), 3u);
    EXPECT_EQ(FindObjectsWithTag("Pipe"), std::vector{&root});
    EXPECT_EQ(FindComponent<Part>(), root.Get<Part>());
    root.Children()[0]->MoveToLast();
    EXPECT_TRUE(root.FindChild("Text")->IsLastSibling());
}

}  // namespace
