#include "ui/containers/UTree.h"

#include <fmt/core.h>

#include "support/ui/UiTest.h"

using namespace Lumora;

namespace {

using Indices = std::vector<int>;

/// A tree with lines of 200 x 100 in a view that is 200 wide.
class TreeTest : public test::UiTest {
protected:
    /// Makes a tree. `nodes` has one digit for each record, its depth; a "+" follows if the record is open.
    void Open(const std::string& nodes, const std::string& settings = "", bool isVirtual = true, float height = 600) {
        tree = &MakeWidget<UTree>(fmt::format(R"({{ "rect": {{ "size": [200, {}] }}, "components": {{ "UTree": {{ "visibility": "Visible",
            "templateTool": {{ "rawItems": [ {{ "inside": "Line" }} ] }}, "maskTool": {{ "maskType": "{}" }},
            "scrollTool": {{ "scrollType": "Vertical" }}, "layoutTool": {{ "layoutType": "Vertical" }} {} }} }}, "children": [
            {{ "name": "Line", "rect": {{ "size": [200, 100] }}, "components": {{ "UButton": {{ "visibility": "Visible", "enabledDraggingClick": false,
                "controllerList": [ {{ "controllerName": "expand", "pages": ["closed", "opened"] }} ] }} }},
              "children": [ {{ "name": "Touch", "rect": {{ "size": [200, 100] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }} }} ] }} ] }})",
                                              height, isVirtual ? "Rect" : "None", settings));
        UTree::Records records;
        for (char c : nodes) {
            if (c == '+') {
                records.back()->expanded = true;
                continue;
            }
            records.push_back(std::make_shared<FTreeItem>());
            records.back()->depth = c - '0';
        }
        tree->SetList(records);
        Step(2);
    }
    void Press(int index) {
        Tap(*tree->GetChildAt(index));
        Run(1);
    }
    /// Returns the indices of the records that show, from top to bottom. "*" follows a selected record, "+" an open one.
    std::string Shown() const {
        std::string shown;
        tree->ForEachButton([&](const UButton& button, int index) {
            shown += std::to_string(index) + (button.IsSelected() ? "*" : "") + (button.CurrentPage("expand") == 1 ? "+" : "") + " ";
            EXPECT_EQ(button.GetRectTransform()->AnchoredPosition().y, -50 - 100 * static_cast<float>(tree->VisibleIndexOf(index)));
        });
        return shown;
    }

    engine::Ref<UTree> tree;
};

TEST_F(TreeTest, RecordsInsideClosedNodesHaveNoPlace) {
    for (bool isVirtual : {true, false}) {
        Open("0+12101", "", isVirtual);
        Indices places;
        for (int i = 0; i < 6; ++i) places.push_back(tree->VisibleIndexOf(i));
        EXPECT_EQ(places, (Indices{0, 1, -1, 2, 3, -1}));
        EXPECT_EQ(Shown(), "0+ 1 3 4 ");
        tree->GoToIndex(2, true);  // does nothing: the record lies in a closed node
        EXPECT_EQ(tree->GetViewRange().y, 0);
        EXPECT_FALSE(tree->GetChildAt(2));
    }
}

TEST_F(TreeTest, APressOpensAndClosesANode) {
    for (bool isVirtual : {true, false}) {
        Open("0+12101", "", isVirtual);
        int entries = 0;
        tree->onRenderItem.AddListener({[&](UButton*, int, ITreeItem* record) { entries += record->animTrigger; }});
        Press(1);
        EXPECT_EQ(Shown(), "0+ 1*+ 2 3 4 ");
        EXPECT_EQ(entries, 1) << "what was inside arrives";
        Press(2);
        EXPECT_EQ(Shown(), "0+ 1+ 2* 3 4 ");
        Press(2);
        EXPECT_EQ(tree->SelectedIndex(), 2);
        Press(1);
        EXPECT_EQ(Shown(), "0+ 1* 3 4 ");

        tree->foldSupport = false;
        Press(0);
        EXPECT_EQ(Shown(), "0+ 1* 3 4 ");
    }
}

TEST_F(TreeTest, AnAccordionKeepsOnlyTheWayToWhatIsOpened) {
    Open("0+12101", R"(, "treeMode": "Accordion")");
    Press(4);
    EXPECT_EQ(Shown(), "0 4*+ 5 ");
    Press(0);
    Press(1);
    EXPECT_EQ(Shown(), "0+ 1*+ 2 3 4 ");

    Open("0+1+210+1", R"(, "treeMode": "SuperAccordion")");
    Press(2);
    EXPECT_EQ(Shown(), "0+ 1+ 2* 3 4 ");
}

TEST_F(TreeTest, NodesThatDoNotFoldOrAreDisabledTakeNoPress) {
    Open("0101");
    tree->itemData[0]->unfoldable = true;
    tree->itemData[2]->disabled = tree->itemData[2]->expanded = true;
    tree->RefreshList();
    int invalid = 0;
    tree->onInvalidClick.AddListener({[&](UButton*, FPointerEventData&, ITreeItem*) { ++invalid; }});
    Press(0);
    Press(2);
    EXPECT_EQ(Shown(), "0+ 1 2 ");
    EXPECT_EQ(invalid, 2);
}

TEST_F(TreeTest, ARefreshedRecordShowsWhatIsInside) {
    for (bool isVirtual : {true, false}) {
        Open("01222101", "", isVirtual, 800);
        tree->itemData[1]->expanded = true;
        tree->RefreshElement(1);  // this node lies in a closed node
        EXPECT_EQ(Shown(), "0 6 ");
        tree->itemData[0]->expanded = true;
        tree->RefreshElement(0);
        Step();
        EXPECT_EQ(Shown(), "0+ 1+ 2 3 4 5 6 ");
        tree->itemData[1]->expanded = false;
        tree->RefreshElement(1);
        Step();
        EXPECT_EQ(Shown(), "0+ 1 5 6 ");
    }
}

TEST_F(TreeTest, WhatANodeOpensComesIntoView) {
    Open("0001110000", "", true, 300);
    Press(2);
    EXPECT_EQ(tree->GetViewRange().y, 200) << "it did not fit";
    tree->GoToPos({0, 0}, true);
    Press(2);
    EXPECT_EQ(tree->GetViewRange().y, 0);

    Open("000100000000", "", true, 600);
    Press(2);
    EXPECT_EQ(tree->GetViewRange().y, 0) << "it fits";
}

TEST_F(TreeTest, ALongTreeHasButtonsForWhatShowsOnly) {
    std::string nodes;
    for (int i = 0; i < 500; ++i) nodes += "0+1";
    Open(nodes);
    tree->GoToIndex(501, true);
    EXPECT_EQ(tree->GetViewRange().y, 50100);
    EXPECT_EQ(Shown().substr(0, 9), "501 502+ ");
    EXPECT_LT(tree->GetObject().GetAllInChildren<UButton>(engine::Inactive::Included).size(), 12u);
}

TEST_F(TreeTest, AHeadlineMayTakeAWholeLine) {
    tree = &MakeWidget<UTree>(R"({ "rect": { "size": [200, 600] }, "components": { "UTree": {
        "templateTool": { "rawItems": [ { "inside": "Head" }, { "inside": "Cell" } ] }, "maskTool": { "maskType": "Rect" },
        "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical", "colCount": 2 } } }, "children": [
        { "name": "Head", "rect": { "size": [100, 50] }, "components": { "UButton": { "independentLayout": true } } },
        { "name": "Cell", "rect": { "size": [100, 50] }, "components": { "UButton": {} } } ] })");
    UTree::Records records;
    for (int kind : {0, 1, 1, 0}) {
        records.push_back(std::make_shared<FTreeItem>());
        records.back()->tIndex = kind;
    }
    tree->SetList(records);
    Step();
    EXPECT_EQ(tree->GetCachedTransAtIndex(0).size[0], 200);
    EXPECT_EQ(tree->GetCachedTransAtIndex(2).inset, (std::array<float, 2>{100, 50}));
    EXPECT_EQ(tree->GetCachedTransAtIndex(3).inset, (std::array<float, 2>{0, 100}));
}

}  // namespace
