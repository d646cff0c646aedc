#include "ui/containers/ULoopList.h"

#include <fmt/core.h>

#include "support/ui/UiTest.h"
#include "ui/widgets/EventListeners.h"

using namespace Lumora;

namespace {

using LoopIndices = std::vector<int>;

/// A row of 100 x 100 items, 300 wide unless told otherwise.
class LoopListTest : public test::UiTest {
protected:
    void Open(const std::string& settings = "", int records = 5, float width = 300) {
        list = &MakeWidget<ULoopList>(
            fmt::format(R"({{ "rect": {{ "size": [{}, 100] }}, "components": {{ "ULoopList": {{ "visibility": "Visible", "groupType": "Radio",
            "templateTool": {{ "rawItems": [ {{ "inside": "Item" }} ] }}, "maskTool": {{ "maskType": "Rect" }},
            "scrollTool": {{ "scrollType": "Horizontal", "maxVelocity": 6000 }} {} }} }}, "children": [
            {{ "name": "Item", "rect": {{ "size": [100, 100] }}, "components": {{ "UButton": {{ "visibility": "Visible", "enabledDraggingClick": false }} }},
              "children": [ {{ "name": "Touch", "rect": {{ "size": [100, 100] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }} }} ] }} ] }})",
                        width, settings));
        ULoopList::Records data;
        for (int i = 0; i < records; ++i) data.push_back(std::make_shared<FListItem>());
        list->onSelectedChanged.AddListener({[this](ListContainer* told) { chosen.push_back(told->SelectedIndex()); }});
        list->SetList(data);
        Step(3);
    }
    /// Returns the indices of the records that show. Expects their buttons in the same order from left to right.
    LoopIndices Shown() const {
        LoopIndices shown;
        float left = -1e9f;
        list->ForEachButton([&](const UButton& button, int index) {
            shown.push_back(index);
            EXPECT_GT(button.Position().x, left);
            left = button.Position().x;
        });
        return shown;
    }
    void Turn(float wheel) {
        engine::PointerEvent record;
        record.scroll = {0, wheel};
        ScrollEventListener::Get(list->GetObject()).OnEvent(engine::EventKind::Scroll, record);
    }

    engine::Ref<ULoopList> list;
    LoopIndices chosen;
};

TEST_F(LoopListTest, BehindTheLastRecordTheFirstOneFollows) {
    Open();
    EXPECT_EQ(list->GetPreferredWidth(0), 300) << "a list without an end fits any size";
    EXPECT_EQ(Shown(), (LoopIndices{0, 1, 2}));
    list->GoToPos({-300, 0}, true);
    EXPECT_EQ(Shown(), (LoopIndices{3, 4, 0}));
    list->GoToPos({150, 0}, true);
    EXPECT_EQ(Shown(), (LoopIndices{3, 4, 0, 1}));
    list->GoToPos({-50000, 0}, true);
    EXPECT_EQ(Shown(), (LoopIndices{0, 1, 2}));
    Drag(*list, {-100, 0}, {100, 0});
    Run(3);
    EXPECT_LT(list->GetViewRange().x, 49900) << "it coasts";
    EXPECT_GE(Shown().size(), 3u);
    list->SetList({});
    list->GoToIndex(2, true);
    EXPECT_EQ(Shown(), LoopIndices{});
}

TEST_F(LoopListTest, ARecordIsFoundAtItsNearestCopy) {
    struct Case {
        int records;
        float place;
        int index, loopIndex;
    };
    for (auto [records, place, index, loopIndex] : {Case{5, 800, 1, 11}, Case{4, 300, 1, 5}, Case{4, -600, 2, -6}, Case{2, 400, 0, 4}}) {
        Open("", records);
        list->GoToPos({-place, 0}, true);
        EXPECT_EQ(list->ConvertToLoopIndex(index), loopIndex);
        EXPECT_EQ(list->ConvertToBaseIndex(loopIndex), index);
        list->GoToIndex(index, true);
        EXPECT_EQ(list->GetViewRange().x, static_cast<float>(loopIndex - 1) * 100) << "in the middle";
        list->GoToIndex(-1, true);
        EXPECT_EQ(list->ConvertToBaseIndex(static_cast<int>(list->GetViewRange().x) / 100 + 1), records - 1);
    }
}

TEST_F(LoopListTest, WhatHappensToARecordShowsOnEveryCopy) {
    Open(R"(, "groupType": "Check", "checkMax": 1)", 2, 400);
    EXPECT_EQ(Shown(), (LoopIndices{0, 1, 0, 1}));
    Tap(*list->GetChildrenAt(1)[0]);
    ASSERT_EQ(list->GetChildrenAt(1).size(), 2u);
    for (const UButton* copy : list->GetChildrenAt(1)) EXPECT_TRUE(copy->IsSelected());
    for (const UButton* copy : list->GetChildrenAt(0)) EXPECT_FALSE(copy->Interactable());

    list->itemData[0]->label = "new";
    int drawn = 0;
    list->onRenderItem.AddListener({[&](UButton*, int, IListItem*) { ++drawn; }});
    list->RefreshElement(0);
    EXPECT_EQ(drawn, 2);
}

TEST_F(LoopListTest, WhatIsChosenTakesTheShortWayToTheMiddle) {
    Open(R"(, "snapSelect": true, "autoSelect": true)");
    list->GoToPos({-1000, 0}, true);
    list->SelectItem(4, true);
    Run(2);
    EXPECT_EQ(list->GetViewRange().x, 800);
    Tap(*list->GetChildrenAt(0)[0]);
    Run(2);
    EXPECT_EQ(list->GetViewRange().x, 900);
    list->GoNext(-3, false);
    Run(2);
    EXPECT_EQ(list->GetViewRange().x, 600);
    EXPECT_EQ(chosen, (LoopIndices{4, 0, 2}));
}

TEST_F(LoopListTest, InAnotherSizeItsMiddleStays) {
    Open(R"(, "snapSelect": true)");
    list->SelectItem(4, true);
    Run(2);
    for (float width : {500.0f, 240.0f}) {
        list->SetSizeX(width);
        Run(1);
        EXPECT_NEAR(list->GetChildrenAt(4)[0]->Position().x, list->Position().x, 0.01f);
    }
}

TEST_F(LoopListTest, AfterARestTheWheelChoosesThenItScrolls) {
    Open(R"(, "scrollWheelSelect": true, "snapSelect": true)");
    Run(1);
    list->SelectItem(4, false);
    Run(1);
    const float place = list->GetViewRange().x;
    Turn(1);
    EXPECT_EQ(chosen, (LoopIndices{0})) << "round the end";
    Run(0.1f);
    Turn(1);
    EXPECT_EQ(chosen.size(), 1u);
    Run(1);
    EXPECT_NE(list->GetViewRange().x, place);
}

TEST_F(LoopListTest, LooksFollowThePlaceInTheView) {
    Open(
        R"(, "offsetTool": { "enabledOffset": true, "enabledAlpha": true, "curves": { "alpha": { "keys": [ { "time": 0, "value": 0 }, { "time": 1, "value": 1 } ] } } })");
    list->GoToPos({550, 0}, true);
    LoopIndices opacities;
    list->ForEachButton([&](const UButton& button, int) { opacities.push_back(engine::RoundToInt(button.RenderOpacity() * 300)); });
    EXPECT_EQ(opacities, (LoopIndices{0, 78, 222, 300})) << "eased";
    EXPECT_EQ(Shown(), (LoopIndices{4, 0, 1, 2}));
}

}  // namespace
