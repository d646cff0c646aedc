#include "ui/core/FRelation.h"

#include "engine/canvas/RectTransform.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UComponent.h"
#include "ui/core/Utils.h"

namespace Lumora {
namespace {

class RelationTest : public test::UiTest {
protected:
    /// Makes a target of 200 x 200 in the middle of the screen, and an owner of 100 x 100 to the right of it.
    void MakePair(Vector2 targetPivot = {0.5f, 0.5f}) {
        target = &MakeWidget(R"({ "name": "Target", "rect": { "size": [200, 200] }, "components": { "UWidget": {} } })");
        owner = &MakeWidget(R"({ "name": "Owner", "rect": { "position": [300, 0, 0], "size": [100, 100] }, "components": { "UWidget": {} } })");
        target->GetRectTransform()->SetPivot(targetPivot);
    }
    Vector2 OwnerPlace() const { return owner->LocalPosition().XY(); }
    Ref<UWidget> target, owner;
};

TEST_F(RelationTest, AnEdgeFollowsAnEdge) {
    struct Case {
        ERelationType type;
        /// How far the owner moves when the target moves by 20 to the right and up, and when it grows by 100 around its middle.
        Vector2 byMove, byGrowth;
    } cases[] = {
        {ERelationType::Left_Left, {20, 0}, {-50, 0}},   {ERelationType::Left_Center, {20, 0}, {0, 0}},
        {ERelationType::Right_Right, {20, 0}, {50, 0}},  {ERelationType::Top_Top, {0, 20}, {0, 50}},
        {ERelationType::Bottom_Middle, {0, 20}, {0, 0}}, {ERelationType::Bottom_Bottom, {0, 20}, {0, -50}},
    };
    for (const Case& c : cases) {
        MakePair();
        owner->AddRelation(target.Get(), c.type, false);
        EXPECT_EQ(OwnerPlace(), Vector2(300, 0)) << "it follows changes, not places";
        target->SetLocalPos({20, 20});
        EXPECT_EQ(OwnerPlace(), Vector2(300, 0) + c.byMove) << engine::NameOf(c.type);
        target->SetLocalPos({});
        target->SetSize({300, 300});
        EXPECT_EQ(OwnerPlace(), Vector2(300, 0) + c.byGrowth) << engine::NameOf(c.type);
        owner->ClearRelation();
    }
}

TEST_F(RelationTest, ASizeFollowsASize) {
    struct Case {
        ERelationType type;
        bool isByPercentage;
        float width;
    } cases[] = {{ERelationType::Width, false, 160},
                 {ERelationType::Width, true, 130},
                 {ERelationType::ComplementaryWidth, false, 40},
                 {ERelationType::RightExt_Right, true, 130},
                 {ERelationType::LeftExt_Right, true, 130}};
    for (const Case& c : cases) {
        MakePair();
        owner->AddRelation(target.Get(), c.type, c.isByPercentage);
        target->SetSizeX(260);
        EXPECT_FLOAT_EQ(owner->RectSize().x, c.width) << engine::NameOf(c.type) << c.isByPercentage;
    }
}

TEST_F(RelationTest, AnExtendedEdgeLeavesTheOppositeOne) {
    MakePair();
    owner->AddRelation(target.Get(), ERelationType::LeftExt_Left, false);
    target->SetLocalPos({-30, 0});
    EXPECT_EQ(owner->RectSize().x, 130);
    EXPECT_EQ(OwnerPlace().x + 65, 350) << "the right edge";
}

TEST_F(RelationTest, VerySlowGrowthAddsUp) {
    constexpr int STEPS = 1024;
    MakePair();
    target->SetSizeX(STEPS);
    owner->AddRelation(target.Get(), ERelationType::RightExt_Right, false);
    for (int step = 1; step <= STEPS; ++step) target->SetSizeX(STEPS + static_cast<float>(step) / STEPS);
    EXPECT_NEAR(owner->RectSize().x, 100.5f, 0.01f) << "the target's right edge has moved by half of its growth";
}

// Three widgets follow the size of the same panel. When it is moved and resized, none of them may count the move as a part of the growth.
TEST_F(RelationTest, AMoveOfTheParentIsNobodyElsesResizeLater) {
    UWidget& panel = MakeWidget(R"({ "name": "Panel", "rect": { "size": [400, 400] }, "components": { "UWidget": {} }, "children": [
        { "name": "A", "rect": { "size": [100, 100] }, "components": { "UWidget": { "relations": [ { "targetWidget": "..", "relationType": "RightExt_Right" } ] } } },
        { "name": "B", "rect": { "size": [100, 100] }, "components": { "UWidget": { "relations": [ { "targetWidget": "..", "relationType": "RightExt_Right" } ] } } },
        { "name": "AtTheLeftEdge", "rect": { "anchorMin": [0, 0.5], "anchorMax": [0, 0.5], "position": [200, 0, 0], "size": [100, 100] },
          "components": { "UWidget": { "relations": [ { "targetWidget": "..", "relationType": "RightExt_Right" } ] } } } ] })");
    panel.SetLocalPos({1000, 0});
    Step();
    panel.SetSizeX(500);
    EXPECT_EQ(panel.GetChild("A", 1)->RectSize().x, 150);
    EXPECT_EQ(panel.GetChild("B", 1)->RectSize().x, 150);
    panel.SetLocalPos({});
    panel.SetSizeX(600);  // in the frame of the move, as when a bubble opens
    EXPECT_EQ(panel.GetChild("A", 1)->RectSize().x, 200);
    EXPECT_EQ(panel.GetChild("AtTheLeftEdge", 1)->RectSize().x, 300) << "it keeps its distance from both edges";
}

TEST_F(RelationTest, ATemplateCatchesUpWithAnotherScreen) {
    const char* panel = R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UWidget": {} }, "children": [
        { "name": "Card", "rect": { "size": [600, 800] },
          "components": { "UWidget": { "relations": [ { "targetWidget": "..", "relationType": "Height" } ] } } } ] })";
    EXPECT_EQ(MakeWidget(panel).GetChild("Card", 1)->RectSize().y, 800);
    engine::Object& tall = engine::MakeObject("Tall", &Root());
    tall.SetTransform(std::make_unique<engine::RectTransform>());
    static_cast<engine::RectTransform&>(tall.GetTransform()).SetSizeDelta({1080, 2220});
    EXPECT_EQ(MakeWidget(panel, &tall).GetChild("Card", 1)->RectSize().y, 1100);
}

TEST_F(RelationTest, CirclesStopAndTheDeadAreLeft) {
    MakePair();
    owner->AddRelation(target.Get(), ERelationType::Left_Left, false);
    target->AddRelation(owner.Get(), ERelationType::Left_Left, false);
    target->SetLocalPos({10, 0});
    EXPECT_EQ(OwnerPlace().x, 310);
    EXPECT_EQ(target->LocalPosition().x, 20) << "its own relation ran once";

    owner->onPosChanged.AddListener([this](UWidget*) { owner->DestroySafely(); });
    target->SetLocalPos({50, 0});
    EXPECT_FALSE(owner);
    target->SetLocalPos({60, 0});
}

TEST_F(RelationTest, APageThatPlacesTheTargetMovesTheOwner) {
    auto& panel = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "c", "pages": ["a", "b"] } ] } }, "children": [
        { "name": "Target", "rect": {}, "components": { "UWidget": { "attrCtrls": [ { "classType": "CT_Rect", "controllerName": "c",
          "paginatedBaseData": ["0|0|100|100|0.5|0.5|0.5|0.5|0.5|0.5|", "70|0|100|100|0.5|0.5|0.5|0.5|0.5|0.5|"] } ] } } },
        { "name": "Owner", "rect": {}, "components": { "UWidget": { "relations": [ { "targetWidget": "../Target", "relationType": "Left_Right" } ] } } } ] })");
    panel.TryChangePage("c", 1, true);
    EXPECT_EQ(panel.GetChild("Owner", 1)->LocalPosition().x, 70);
}

TEST_F(RelationTest, ACopyCatchesUpWithWhatItsSourceHasMissed) {
    UWidget& row = MakeWidget(R"({ "active": false, "rect": { "size": [400, 100] }, "components": { "UWidget": {} }, "children": [
        { "name": "Card", "rect": { "size": [380, 80] }, "components": { "UWidget": { "relations": [ { "targetWidget": "..", "relationType": "Height" } ] } } } ] })");
    row.TryInit();
    row.SetSizeY(200);  // while the row is inactive, nobody is told
    UWidget* copy = Utils::InstantiateWidget(&row, &Root());
    copy->SetActive(true);
    EXPECT_EQ(copy->GetChild("Card", 1)->RectSize().y, 180);
}

}  // namespace
}  // namespace Lumora
