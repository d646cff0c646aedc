#include "ui/containers/UCentralList.h"

#include <fmt/core.h>

#include <algorithm>

#include "support/ui/UiTest.h"
#include "ui/widgets/EventListeners.h"

using namespace Lumora;

namespace {

/// A picker of 500 x 500. Its buttons are 100 x 100, with 10 units between them.
class CentralListTest : public test::UiTest {
protected:
    void Open(const std::string& settings, int records = 100) {
        list = &MakeWidget<UCentralList>(
            fmt::format(R"({{ "rect": {{ "size": [500, 500] }}, "components": {{ "UCentralList": {{ "visibility": "Visible", "groupType": "Radio",
            "templateTool": {{ "rawItems": [ {{ "inside": "Number" }} ] }}, "maskTool": {{ "maskType": "Rect" }},
            "scrollTool": {{ "scrollType": "Vertical", "maxVelocity": 6000 }},
            "layoutTool": {{ "layoutType": "Vertical", "rowSpacing": 10, "colSpacing": 10 }}, {} }} }}, "children": [
            {{ "name": "Number", "rect": {{ "size": [100, 100] }}, "components": {{ "UButton": {{ "visibility": "Visible", "enabledDraggingClick": false }} }},
              "children": [ {{ "name": "Touch", "rect": {{ "size": [500, 100] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }} }} ] }} ] }})",
                        settings));
        UCentralList::Records data;
        for (int i = 0; i < records; ++i) data.push_back(std::make_shared<FListItem>());
        list->onSelectedChanged.AddListener({[this](ListContainer* told) { chosen.push_back(told->SelectedIndex()); }});
        list->SetList(data);
        Step(3);
    }
    float Place() const { return list->GetViewRange().y; }
    void Turn(float wheel) {
        engine::PointerEvent record;
        record.scroll = {0, wheel};
        ScrollEventListener::Get(list->GetObject()).OnEvent(engine::EventKind::Scroll, record);
    }

    engine::Ref<UCentralList> list;
    std::vector<int> chosen;
};

TEST_F(CentralListTest, AnyItemCanStandInTheMiddle) {
    Open(R"("scrollTool": { "scrollType": "Horizontal" }, "layoutTool": { "layoutType": "Horizontal", "colSpacing": 10 })", 5);
    list->GoToIndex(3, true);
    EXPECT_EQ(list->GetViewRange().x, 330);
    list->GoToIndex(-1, true);
    EXPECT_EQ(list->GetViewRange().x, 440);
    list->GoToIndex(0, true);
    EXPECT_EQ(list->GetViewRange().x, 0);
}

TEST_F(CentralListTest, WhatIsChosenGlidesToTheMiddle) {
    Open(R"("snapSelect": true)");
    list->SelectItem(15, true);
    EXPECT_EQ(chosen, (std::vector<int>{15}));
    EXPECT_EQ(Place(), 0);
    Step(2);
    EXPECT_GT(Place(), 0);
    EXPECT_LT(Place(), 1650);
    Run(2);
    EXPECT_EQ(Place(), 1650);

    list->SelectItem(2, true);
    list->SetActive(false);
    list->SetActive(true);
    Run(1);
    EXPECT_EQ(Place(), 1650) << "switched off before it began";
    list->onSelectedChanged.AddListener({[](ListContainer* told) { told->GoToIndex(50, true); }});
    Tap(*list->GetChildAt(16));
    Run(2);
    EXPECT_EQ(Place(), 1760) << "even if a listener has scrolled elsewhere";
}

TEST_F(CentralListTest, ChoosingByTheMiddleComesToRest) {
    Open(R"("autoSelect": true, "snapSelect": true)");
    int ends = 0;
    list->RegisterToScrollEndEvent({[&] { ++ends; }});
    Drag(*list, {0, -200}, {0, 240});
    Run(6);
    ASSERT_EQ(chosen.size(), 1u);
    EXPECT_GT(chosen[0], 2);
    EXPECT_EQ(Place(), static_cast<float>(chosen[0]) * 110);
    EXPECT_EQ(ends, 2) << "of the fling and of the glide";
}

TEST_F(CentralListTest, WhoClosesItOnItsWayGetsWhatHeSees) {
    Open(R"("autoSelect": true, "snapSelect": true)");
    Drag(*list, {0, -200}, {0, 240});
    Run(0.3f);
    ASSERT_TRUE(chosen.empty());
    const int shown = engine::RoundToInt(Place() / 110);
    list->ChooseNow();
    EXPECT_EQ(chosen, std::vector<int>{shown});

    list->SelectItem(50, false);
    list->ChooseNow();
    Step(3);
    list->ChooseNow();
    EXPECT_EQ(list->SelectedIndex(), 50) << "it only glides there";
}

TEST_F(CentralListTest, TheWheelChoosesTheNextOne) {
    Open(R"("scrollWheelSelect": true, "snapSelect": true)", 3);
    Turn(-1);
    EXPECT_TRUE(chosen.empty()) << "none is chosen yet";
    list->SelectItem(1, false);
    for (float wheel : {-1.0f, -1.0f, 1.0f, 1.0f, 1.0f}) Turn(wheel);
    EXPECT_EQ(chosen, (std::vector<int>{2, 1, 0}));
}

TEST_F(CentralListTest, TheMiddleLiesOnTop) {
    Open(R"("itemSortingOrder": "Arched")");
    list->GoToIndex(10, true);
    std::vector<std::pair<int, int>> order;
    list->ForEachButton([&](const UButton& button, int index) { order.emplace_back(button.GetObject().SiblingIndex(), index); });
    std::sort(order.begin(), order.end());
    std::vector<int> indices;
    for (auto [place, index] : order) indices.push_back(index);
    EXPECT_EQ(indices, (std::vector<int>{12, 8, 11, 9, 10}));
}

}  // namespace
