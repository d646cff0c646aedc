#include "ui/containers/UList.h"

#include <fmt/core.h>

#include "engine/canvas/EventSystem.h"
#include "support/ui/UiTest.h"
#include "ui/drawables/UBaseText.h"

using namespace Lumora;

namespace {

using ListIndices = std::vector<int>;

/// A list of 200 x 600 within a component. Its lines are 200 x 100; those of its second template are 100 x 50.
class ListTest : public test::UiTest {
protected:
    UList& Open(const std::string& settings = "", int records = 100, bool isVirtual = true) {
        around = &MakeWidget<UComponent>(fmt::format(R"({{ "rect": {{ "size": [200, 600] }}, "components": {{ "UComponent": {{ "controllerList": [
                {{ "controllerName": "tab", "pages": ["a", "b", "c", "d"] }} ] }} }}, "children": [
            {{ "name": "List", "rect": {{ "size": [200, 600] }}, "components": {{ "UList": {{ "visibility": "Visible",
                "templateTool": {{ "rawItems": [ {{ "inside": "../Line" }}, {{ "inside": "../Cell" }} ] }}, "maskTool": {{ "maskType": "{}" }},
                "scrollTool": {{ "scrollType": "Vertical", "maxVelocity": 6000 }}, "layoutTool": {{ "layoutType": "Vertical" }} {} }} }} }},
            {{ "name": "Line", "rect": {{ "size": [200, 100] }}, "components": {{ "UButton": {{ "visibility": "Visible", "enabledDraggingClick": false }} }},
              "children": [ {{ "name": "Touch", "rect": {{ "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }} }} ] }},
            {{ "name": "Cell", "rect": {{ "size": [100, 50] }}, "components": {{ "UButton": {{ "titlePath": "Title" }} }}, "children": [
                {{ "name": "Title", "rect": {{}}, "components": {{ "UText": {{ "text": "own" }} }} }} ] }} ] }})",
                                                     isVirtual ? "Rect" : "None", settings));
        list = around->GetChildWithPath<UList>("List");
        list->onRenderItem.AddListener({[this](UButton*, int index, IListItem*) { rendered.push_back(index); }});
        list->SetList(Records(records));
        Step(2);
        rendered.clear();
        return *list;
    }
    static UList::Records Records(int count) {
        UList::Records records;
        for (int i = 0; i < count; ++i) {
            records.push_back(std::make_shared<FListItem>());
            records.back()->id = std::to_string(i);
        }
        return records;
    }
    /// Returns the indices of the lines that show. Expects each line where the layout put it.
    ListIndices Shown() const {
        ListIndices shown;
        list->ForEachButton([&](const UButton& button, int index) {
            shown.push_back(index);
            EXPECT_NEAR(-button.GetRectTransform()->AnchoredPosition().y - 50, list->GetCachedTransAtIndex(index).inset[1], 0.01f) << index;
        });
        return shown;
    }
    UButton& Button(int index) const { return *list->GetChildAt(index); }

    engine::Ref<UComponent> around;
    engine::Ref<UList> list;
    ListIndices rendered;
};

TEST_F(ListTest, OnlyTheEndsOfTheWindowChange) {
    Open();
    EXPECT_EQ(Shown(), (ListIndices{0, 1, 2, 3, 4, 5}));
    list->GoToPos({0, 310}, true);
    EXPECT_EQ(Shown(), (ListIndices{3, 4, 5, 6, 7, 8, 9}));
    rendered.clear();
    std::vector<const UWidget*> before;
    for (int index : {3, 4}) before.push_back(&Button(index));
    bool isPooled = false;
    list->RegisterToSetToPoolEvent({[&](int, UWidget*) { isPooled = true; }});

    list->GoToPos({0, 510}, true);
    EXPECT_EQ(rendered, (ListIndices{10, 11}));
    EXPECT_EQ(Shown(), (ListIndices{5, 6, 7, 8, 9, 10, 11}));
    EXPECT_FALSE(isPooled) << "what left came back at the other end";
    EXPECT_NE(std::find(before.begin(), before.end(), &Button(10)), before.end());
    CanvasUpdateMgr::BeginCheckLayoutDirty(list.Get());
    EXPECT_EQ(list->RootLayoutWidget()->isCheckDirty, 0) << "no layout is asked for";
}

TEST_F(ListTest, WhoFillsAnItemMayDestroyTheList) {
    for (bool isVirtual : {true, false}) {
        Open(R"(, "offsetTool": { "enabledOffset": true })", 100, isVirtual);
        list->onRenderItem.AddListener({[this](UButton*, int, IListItem*) { list->DestroySafely(); }});
        list->RefreshList();
        EXPECT_EQ(rendered.size(), 1u);
    }
}

TEST_F(ListTest, ATooltipEndsWithTheRecordThatItIsFor) {
    Config().tooltip = FWidgetTemplate(&MakeWidget<UComponent>(R"({ "rect": {}, "components": { "UComponent": {} } })"));
    Open();
    UButton &first = Button(0), &last = Button(5);
    first.Tooltip().Open();
    list->GoToPos({0, 210}, true);
    EXPECT_FALSE(first.Tooltip().IsOpen()) << "its button shows another one now";
    last.Tooltip().Open();
    list->SetList(Records(2));
    Step();
    EXPECT_FALSE(last.Tooltip().IsOpen());
}

TEST_F(ListTest, AClickOfAnUnsteadyHandIsNoScroll) {
    Open();
    int clicks = 0;
    list->onClick.AddListener({[&](UButton*, FPointerEventData&, IListItem*) { ++clicks; }});
    Press(Button(1));
    Move(Button(1), {0, 35});
    Lift();
    EXPECT_EQ(clicks, 1);
}

TEST_F(ListTest, WhatAFingerHoldsStaysInItsHand) {
    for (bool isVirtual : {true, false}) {
        Open("", 5, isVirtual);
        UButton& held = Button(1);
        held.SetDraggable(true);
        held.useParentBounds = false;
        held.onEndDrag.AddListener({[this](UWidget*, FPointerEventData&) { list->RefreshList(); }});
        Press(held);
        Move(held, {60, 0});
        Move(held, {120, 0});
        const Vector3 place = held.Position();
        EXPECT_NE(place.x, Button(2).Position().x);
        list->InsertElement(0, Records(1)[0]);
        Step();
        EXPECT_EQ(held.Position().x, place.x);
        Lift();
        Step();
        EXPECT_EQ(held.Position().x, Button(3).Position().x) << "dropped, it goes to its new place";
    }
}

TEST_F(ListTest, RecordsKeepTheirButtonsWhileOthersComeAndGo) {
    Config().tooltip = FWidgetTemplate(&MakeWidget<UComponent>(R"({ "rect": {}, "components": { "UComponent": {} } })"));
    for (bool isVirtual : {true, false}) {
        Open("", 5, isVirtual);
        std::string clicked;
        list->onClick.AddListener({[&](UButton*, FPointerEventData&, IListItem* record) { clicked = record->id; }});
        UButton &pressed = Button(1), &explained = Button(3);
        Press(pressed);
        Step();
        explained.Tooltip().Open();
        list->itemData.insert(list->itemData.begin(), Records(1)[0]);
        list->RefreshList();
        Step();
        EXPECT_EQ(list->GetChildIndex(pressed), 2);
        EXPECT_EQ(list->GetChildIndex(explained), 4);
        EXPECT_TRUE(explained.Tooltip().IsOpen());
        Lift();
        Step();
        EXPECT_EQ(clicked, "") << "what lies under the finger now was never pressed";
        list->itemData.erase(list->itemData.begin() + 4);
        list->RefreshList();
        EXPECT_FALSE(explained.Tooltip().IsOpen());
    }
}

TEST_F(ListTest, TheWholeViewIsCoveredAtAnySpeed) {
    Open("", 10000);
    const auto made = [this] {
        std::vector<UWidget*> widgets = list->GetObject().GetAllInChildren<UWidget>(engine::Inactive::Included);
        std::sort(widgets.begin(), widgets.end());
        return widgets;
    };
    list->GoToPos({0, 110}, true);
    const std::vector<UWidget*> afterTheFirstLine = made();
    Drag(*list, {0, -290}, {0, 290});
    Step(5);
    for (int i = 0; i < 30; ++i) {
        Step();
        const auto view = list->GetViewRange();
        const ListIndices shown = Shown();
        ASSERT_LE(static_cast<float>(shown.front()) * 100, view.y);
        ASSERT_GE(static_cast<float>(shown.back() + 1) * 100, view.w);
    }
    EXPECT_GT(Shown().front(), 3);
    for (float place : {500000.0f, 33.0f, 80.0f, 999400.0f}) list->GoToPos({0, place}, true);
    EXPECT_EQ(made(), afterTheFirstLine) << "nothing is made or destroyed any more";
}

TEST_F(ListTest, VirtualAndPlainListsLookAlike) {
    for (const char* settings : {R"("flipVertical": true)", R"("flipHorizontal": true, "horizontalAlignment": "Right")",
                                 R"("horizontalAlignment": "Center", "rowSpacing": 7)", R"("horizontalAlignment": "Fill", "virtualFill": true)"}) {
        std::vector<engine::Vector3> places[2];
        for (bool isVirtual : {true, false}) {
            Open(fmt::format(R"(, "layoutTool": {{ "layoutType": "Vertical", "colCount": 2, {} }})", settings), 0, isVirtual);
            ASSERT_EQ(list->IsVirtual(), isVirtual);
            UList::Records records = Records(7);
            for (const auto& record : records) record->tIndex = 1;
            list->SetList(records);
            for (int i = 0; i < 7; ++i) places[isVirtual].push_back(Button(i).LocalPosition());
        }
        EXPECT_EQ(places[0], places[1]) << settings;
    }
}

TEST_F(ListTest, AListThatIsOffKeepsItsOrders) {
    Open(
        R"(, "scrollTool": { "scrollType": "Vertical", "enabledPagination": true }, "layoutTool": { "layoutType": "Vertical", "paginationType": "Vertical", "rowCount": 6 })");
    list->SetActive(false);
    list->SetList(Records(60));
    list->GoToIndex(5, false);
    list->GoToPage(2, false);
    ListIndices pages;
    list->RegisterToPageEvent({[&](int page) { pages.push_back(page); }});
    list->SetActive(true);
    EXPECT_EQ(pages, (ListIndices{2}));
    EXPECT_EQ(list->GetViewRange().y, 1200);
    Step(30);
    EXPECT_EQ(list->GetViewRange().y, 1200);
    EXPECT_EQ(std::count(rendered.begin(), rendered.end(), 12), 1);
}

TEST_F(ListTest, ShorterThanItsPlaceItShowsItsEndAtOnce) {
    for (bool isDisabled : {true, false}) {
        Open("", 500);
        list->GoToIndex(-1, true);
        list->SetList({});
        list->SetList(Records(500));
        Step();
        EXPECT_EQ(list->GetViewRange().y, 49400) << "filled anew it keeps its place";
        list->SetScrollDisabled(isDisabled);
        list->SetList(Records(8));
        Step();
        EXPECT_EQ(Shown(), (ListIndices{2, 3, 4, 5, 6, 7}));
        Run(1);
        EXPECT_EQ(list->GetViewRange().y, 200);
    }
}

TEST_F(ListTest, FewItemsStayInViewHoweverTheyAreAligned) {
    for (const char* alignment : {"Top", "Middle", "Bottom"}) {
        std::vector<float> places[2];
        for (bool isFlipped : {false, true}) {
            Open(fmt::format(R"(, "layoutTool": {{ "layoutType": "Vertical", "verticalAlignment": "{}", "flipVertical": {} }})", alignment,
                             isFlipped),
                 2);
            for (int i : {0, 1}) {
                ASSERT_TRUE(list->GetChildAt(i)) << alignment;
                places[isFlipped].push_back(Button(isFlipped ? 1 - i : i).Position().y);
            }
        }
        EXPECT_EQ(places[0], places[1]) << alignment;
    }
}

TEST_F(ListTest, InsideALayoutItCountsWithTheRoomThatItGets) {
    for (const char* settings : {R"("layoutTool": { "layoutType": "Vertical", "colCount": 0 })",
                                 R"("enabledDynamicVirtual": true, "layoutTool": { "layoutType": "Vertical", "horizontalAlignment": "Fill" })"}) {
        auto& box = MakeWidget(fmt::format(
            R"({{ "rect": {{ "size": [400, 600] }}, "components": {{ "ULayoutBox": {{ "layoutTool": {{ "horizontalAlignment": "Fill" }} }} }},
            "children": [ {{ "name": "List", "rect": {{ "size": [100, 600] }}, "components": {{ "UList": {{ "templateTool": {{ "rawItems": [ {{ "inside": "Cell" }} ] }},
                "maskTool": {{ "maskType": "Rect" }}, "scrollTool": {{ "scrollType": "Vertical" }}, {} }} }},
              "children": [ {{ "name": "Cell", "rect": {{ "size": [100, 100] }}, "components": {{ "UButton": {{}} }} }} ] }} ] }})",
            settings));
        list = box.GetChildWithPath<UList>("List");
        list->onDynamicRenderItem.AddListener({[](UButton* button, int, IListItem*) { button->SetSizeY(40000 / button->RectSize().x); }});
        list->SetList(Records(8));
        EXPECT_EQ(list->GetCachedTransAtIndex(4).inset[1], list->GetCachedTransAtIndex(0).size[0] == 400 ? 400 : 100)
            << "four in a row, or 400 x 100 each";
        box.SetSizeX(200);
        Step();
        EXPECT_EQ(list->GetCachedTransAtIndex(4).inset[1], list->GetCachedTransAtIndex(0).size[0] == 200 ? 800 : 200);
    }
}

TEST_F(ListTest, RecordsComeAndGo) {
    for (bool isVirtual : {true, false}) {
        Open("", 5, isVirtual);
        list->RemoveElement(1);
        list->InsertElement(0, Records(1)[0]);
        list->AddElement(Records(2)[1]);
        Step();
        EXPECT_EQ(Shown(), (ListIndices{0, 1, 2, 3, 4, 5})) << isVirtual;
        EXPECT_EQ(list->GetData(Button(2))->id, "2");
        // A line in the middle changes to the other template.
        list->itemData[2]->tIndex = 1;
        list->RefreshElement(2);
        EXPECT_EQ(Button(2).itemId, 1);
        EXPECT_EQ(Button(3).itemId, 0);
        list->AddElement(Records(1)[0]);
        list->GoToIndex(-1, true);
        EXPECT_EQ(list->GetViewRange().w, 650) << "a new record can be scrolled to immediately";
        list->AddElement(Records(1)[0]);
        list->SetNormalizedScrollPosition({0, 0});
        EXPECT_EQ(list->GetViewRange().w, 750);
        list->itemData.resize(3);  // without telling the list
        list->GoToPos({0, 1}, true);
        list->SetList({});
        EXPECT_EQ(Shown(), ListIndices{});
    }
}

TEST_F(ListTest, ARefreshFromInsideWaitsForItsTurn) {
    Open();
    int rounds = 0;
    list->onRenderItem.AddListener({[&](UButton*, int index, IListItem*) {
        if (index == 3 && ++rounds == 1) list->SetList(Records(4));
    }});
    list->RefreshList();
    Step(2);
    EXPECT_EQ(Shown(), (ListIndices{0, 1, 2, 3}));
    EXPECT_EQ(rounds, 2);

    Open();
    list->onRenderItem.AddListener({[&](UButton*, int index, IListItem*) {
        if (index == 5) list->GoToIndex(50, true);
    }});
    list->RefreshList();
    Step(2);
    EXPECT_EQ(Shown(), (ListIndices{50, 51, 52, 53, 54, 55}));
}

TEST_F(ListTest, ARecordWithoutATemplateIsReportedOnce) {
    Open();
    ExpectLog("record 1 (id \"1\"): there is no template 7");
    for (int i : {1, 2}) list->itemData[static_cast<size_t>(i)]->tIndex = 7;
    list->RefreshList();
    EXPECT_EQ(Button(1).itemId, 0);
}

TEST_F(ListTest, MeasuredRecordsWaitForTheLayoutAroundThem) {
    Open(R"(, "enabledDynamicVirtual": true)", 0);
    list->onDynamicRenderItem.AddListener({[](UButton* button, int index, IListItem*) { button->SetSizeY(index == 1 ? 300 : 50); }});
    list->SetActive(false);
    list->SetList(Records(20));
    list->SetActive(true);
    list->RefreshElement(2);
    list->GoToIndex(3, true);
    EXPECT_EQ(list->itemData[1]->size, 0);
    Step(2);
    EXPECT_EQ(list->GetCachedTransAtIndex(3).inset[1], 400);
    EXPECT_EQ(list->GetViewRange().y, 400);

    list->SetActive(false);
    list->SetList(Records(3));
    list->SetActive(true);
    list->SetActive(false);
    Step(2);
    EXPECT_EQ(list->itemData[1]->size, 0) << "switched off, it does not go on waiting";
}

TEST_F(ListTest, AReplacedRecordIsShownAndMeasured) {
    Open(R"(, "enabledDynamicVirtual": true)", 0);
    list->onDynamicRenderItem.AddListener({[](UButton* button, int, IListItem* record) { button->SetSizeY(record->label.empty() ? 100 : 300); }});
    list->SetList(Records(20));
    Step(2);
    rendered.clear();
    auto tall = std::make_shared<FListItem>();
    tall->label = "tall";
    list->SetElement(1, tall);
    EXPECT_EQ(rendered, ListIndices{1});
    EXPECT_EQ(Button(1).RectSize().y, 300);
    EXPECT_EQ(list->GetCachedTransAtIndex(2).inset[1], 400);
    EXPECT_TRUE(list->GetChildAt(3));
    EXPECT_FALSE(list->GetChildAt(4));

    list->SetActive(false);
    tall->label.clear();
    list->RefreshElement(1);
    list->SetActive(true);
    Step(2);
    EXPECT_EQ(Button(1).RectSize().y, 100) << "changed while the list was off";

    Open();
    auto low = Records(1)[0];
    low->tIndex = 1;
    list->SetElement(7, low);
    Step();
    EXPECT_EQ(list->GetCachedTransAtIndex(8).inset[1], 750) << "out of view, too";
}

TEST_F(ListTest, TheWindowFollowsItsSpacing) {
    Open();
    list->SetRowSpacing(100);
    Step();
    EXPECT_EQ(Shown(), (ListIndices{0, 1, 2}));
    list->SetRowSpacing(0);
    Step();
    EXPECT_EQ(Shown(), (ListIndices{0, 1, 2, 3, 4, 5}));
}

TEST_F(ListTest, LooksFollowTheWindowOfANewLayout) {
    Open(R"(, "offsetTool": { "enabledOffset": true })");
    list->GoToPos({0, 75}, true);
    list->itemData[0]->tIndex = 1;  // now half as high, and so out of view
    list->RefreshElement(0);
    EXPECT_EQ(Shown(), (ListIndices{1, 2, 3, 4, 5, 6, 7}));
}

TEST_F(ListTest, ItsBackgroundLiesBehindAllItems) {
    Open(R"(, "rawBackground": { "inside": "../Cell" })");
    ASSERT_TRUE(list->BackgroundInstance());
    EXPECT_TRUE(list->BackgroundInstance()->IsActiveAndEnabled());
    EXPECT_EQ(list->BackgroundInstance()->RectSize().y, 10000);
}

TEST_F(ListTest, TheChoiceLivesInTheRecords) {
    Open(R"(, "groupType": "Check", "checkMax": 2)", 100);
    int told = 0;
    list->onSelectedChanged.AddListener({[&](ListContainer*) { ++told; }});
    list->SelectAll(true);
    EXPECT_EQ(list->GetAllSelectedData().size(), 2u);
    EXPECT_EQ(list->GetAllSelectedIndex(), (ListIndices{0, 1}));
    list->GoToIndex(50, true);
    EXPECT_FALSE(Button(50).Interactable());
    list->GoToIndex(0, true);
    EXPECT_TRUE(Button(1).IsSelected());
    Tap(Button(1));
    EXPECT_FALSE(list->itemData[1]->selected);
    EXPECT_TRUE(Button(4).Interactable()) << "there is room for another one";
    Tap(Button(4));
    EXPECT_TRUE(list->itemData[4]->selected);
    EXPECT_FALSE(Button(1).Interactable());
    EXPECT_EQ(told, 3);
}

TEST_F(ListTest, WhoGoesMakesRoomForAnotherChoice) {
    for (bool isVirtual : {true, false}) {
        Open(R"(, "groupType": "Check", "checkMax": 1)", 5, isVirtual);
        Run(0.3f);  // this list lies where the one before was tapped: an immediate tap would be a double tap
        Tap(Button(1));
        EXPECT_FALSE(Button(2).Interactable());
        list->RemoveElement(1);
        Step();
        EXPECT_TRUE(Button(2).Interactable()) << isVirtual;
        auto chosen = Records(1)[0];
        chosen->selected = true;
        list->AddElement(chosen);
        Step();
        EXPECT_FALSE(Button(2).Interactable()) << isVirtual;
        list->SetElement(4, Records(1)[0]);
        EXPECT_TRUE(Button(2).Interactable()) << isVirtual;
    }
}

TEST_F(ListTest, EveryListCanBeDrawnAnew) {
    for (bool isVirtual : {true, false}) {
        Open("", 5, isVirtual);
        list->RefreshVirtualList();
        Step();
        EXPECT_EQ(rendered, (ListIndices{0, 1, 2, 3, 4})) << isVirtual;
        EXPECT_EQ(Shown(), (ListIndices{0, 1, 2, 3, 4})) << isVirtual;
    }
}

TEST_F(ListTest, ARadioListGoesWithItsController) {
    Open(R"(, "groupType": "Radio", "cancelSupport": true, "tabControllerName": "tab")", 3);
    EXPECT_EQ(list->SelectedIndex(), 0);
    around->TryChangePage("tab", 2);
    EXPECT_TRUE(Button(2).IsSelected());
    Tap(Button(1));
    EXPECT_EQ(around->CurrentPage("tab"), 1);
    EXPECT_FALSE(Button(2).IsSelected());
    Tap(Button(1));
    EXPECT_EQ(around->CurrentPage("tab"), 3);
    EXPECT_EQ(list->SelectedIndex(), -1);
    list->SelectItem(2, false);
    EXPECT_EQ(around->CurrentPage("tab"), 2);
}

TEST_F(ListTest, AClickMayChangeAndDestroyItsOwnList) {
    Open();
    std::string clicked;
    list->onClick.AddListener({[&](UButton*, FPointerEventData&, IListItem* record) {
        list->SetList(Records(1));
        around->DestroySafely();
        clicked += record->id;
    }});
    Tap(Button(4));
    Step(2);
    EXPECT_EQ(clicked, "4");
    EXPECT_FALSE(list);
}

TEST_F(ListTest, ABadgeBelongsToTheRecordNotToTheButton) {
    Open(R"(, "redKey": "shop")");
    EXPECT_EQ(Button(3).RedKey(), "shop:3");
    engine::Ref<UButton> button = &Button(5);
    list->SetList(Records(2));
    EXPECT_EQ(button->RedKey(), "");
    list->itemData[1]->id.clear();
    list->RefreshElement(1);
    EXPECT_EQ(Button(1).RedKey(), "");
}

TEST_F(ListTest, ADraggedItemThatScrollsAwayIsLetGo) {
    Open();
    UButton& button = Button(1);
    button.useParentBounds = false;
    button.SetDraggable(true);
    Press(button);
    for (float x : {50.0f, 100.0f}) Move(button, {x, 0});
    EXPECT_EQ(UComponent::DraggingWidget(), &button);
    list->GoToPos({0, 2000}, true);
    EXPECT_EQ(UComponent::DraggingWidget(), nullptr);
    EXPECT_EQ(Shown(), (ListIndices{20, 21, 22, 23, 24, 25})) << "none is left under the finger";
}

TEST_F(ListTest, InAnotherLanguageItemsAreMeasuredAnew) {
    Open(R"(, "enabledDynamicVirtual": true)", 0);
    list->onDynamicRenderItem.AddListener(
        {[this](UButton* button, int, IListItem*) { button->SetSizeY(Config().currentLanguage == ELanguage::German ? 300 : 100); }});
    list->SetList(Records(10));
    Config().SetLanguage(ELanguage::German);
    Step();
    EXPECT_EQ(list->GetCachedTransAtIndex(1).inset[1], 300);
}

TEST_F(ListTest, ALabelGoesWithItsRecord) {
    for (bool isVirtual : {true, false}) {
        Open("", 0, isVirtual);
        for (const char* label : {"toy", "", "toy", ""}) {
            UList::Records records = Records(1);
            records[0]->tIndex = 1;
            records[0]->label = label;
            list->SetList(records);
            EXPECT_EQ(Button(0).Title()->Text(), *label ? label : "own");
        }
    }
}

TEST_F(ListTest, ItComesToRestWithAnItemAtTheEdge) {
    Open(R"(, "itemSnapping": true)", 20);
    Drag(*list, {0, 0}, {0, 130});
    Step(240);
    const float top = list->GetViewRange().y;
    EXPECT_GT(top, 0);
    EXPECT_NEAR(std::remainder(top, 100), 0, 0.02f);
}

TEST_F(ListTest, KeysGoRoundAndTakeTheViewAlong) {
    Open(R"(, "itemNavigation": "Inner")", 30);
    list->itemData[0]->disabled = true;
    list->RefreshList();
    auto& keys = engine::EventSystem::Get();
    list->FocusItem(1);
    for (int i = 0; i < 10; ++i) {
        keys.Move(engine::MoveDirection::Down);
        Run(0.5f);
    }
    EXPECT_EQ(list->FocusedIndex(), 11);
    EXPECT_GT(list->GetViewRange().y, 600);
    list->GoToIndex(-1, true);
    list->FocusItem(29);
    keys.Move(engine::MoveDirection::Down);
    EXPECT_EQ(list->FocusedIndex(), 1) << "the first one that reacts";
    EXPECT_EQ(list->GetViewRange().y, 0);
    keys.Move(engine::MoveDirection::Up);
    EXPECT_EQ(list->FocusedIndex(), 29);
}

TEST_F(ListTest, TheFocusStaysWithItsRecord) {
    Open(R"(, "itemNavigation": "Inner")", 30);
    list->FocusItem(2);
    list->GoToPos({0, 150}, true);
    EXPECT_EQ(list->FocusedIndex(), 2);
    list->RefreshList();
    EXPECT_EQ(list->FocusedIndex(), 2);
    list->GoToPos({0, 450}, true);
    EXPECT_EQ(list->FocusedIndex(), -1) << "the button shows another one by now";
}

TEST_F(ListTest, KeysReachWhatWaitsOutsideTheWindow) {
    auto& keys = engine::EventSystem::Get();
    Open(R"(, "itemNavigation": "Inner")", 30);
    for (size_t i = 3; i < 20; ++i) list->itemData[i]->disabled = true;
    list->RefreshList();
    list->FocusItem(2);
    keys.Move(engine::MoveDirection::Down);
    EXPECT_EQ(list->FocusedIndex(), 20);
    keys.Move(engine::MoveDirection::Up);
    EXPECT_EQ(list->FocusedIndex(), 2);

    Open(R"(, "itemNavigation": "Inner", "groupType": "Check", "checkMax": 1)", 30);
    list->SelectItem(1, false);
    list->FocusItem(1);
    keys.Move(engine::MoveDirection::Down);
    EXPECT_EQ(list->FocusedIndex(), 1) << "no other one reacts";

    Open(R"(, "itemNavigation": "Inner", "scrollTool": { "scrollType": "Vertical", "enabledPagination": true })", 20);
    list->FocusItem(5);
    keys.Move(engine::MoveDirection::Down);
    EXPECT_EQ(list->FocusedIndex(), 6);
    Run(1);
    EXPECT_EQ(list->GetViewRange().y, 600) << "a whole page";
}

TEST_F(ListTest, InAnotherSizeItStaysOnItsPage) {
    Open(
        R"(, "scrollTool": { "scrollType": "Vertical", "enabledPagination": true }, "layoutTool": { "layoutType": "Vertical", "paginationType": "Vertical", "rowCount": 3 })",
        30);
    list->GoToPage(4, true);
    Run(1);
    list->SetSizeY(900);
    Run(1);
    EXPECT_EQ(list->GetViewRange().y, 3600);
    list->SetList(Records(6));
    Run(1);
    EXPECT_EQ(list->GetViewRange().y, 900) << "the last one that is left";
}

TEST_F(ListTest, ARecordIsFoundOnItsPage) {
    Open(
        R"(, "scrollTool": { "scrollType": "Vertical", "enabledPagination": true }, "layoutTool": { "layoutType": "Vertical", "paginationType": "Vertical", "rowCount": 5 })",
        100);
    for (float height : {600.0f, 507.3f, 514.6f}) {
        list->SetSizeY(height);
        Run(1);
        for (int index : {4, 5, 9, 12, 33, 34, 35, 99}) {
            list->GoToIndex(index, index % 2 == 0);
            Run(1);
            int first, last;
            ASSERT_TRUE(list->TryGetVisualRange(first, last));
            EXPECT_EQ(first, index / 5 * 5) << index << " at a height of " << height;
            EXPECT_NEAR(list->GetViewRange().y, static_cast<float>(index / 5) * height, 0.02f) << index;
        }
    }
}

TEST_F(ListTest, PagesGoWithTheirController) {
    Open(R"(, "scrollTool": { "scrollType": "Vertical", "enabledPagination": true }, "pageControllerName": "tab")", 20);
    around->TryChangePage("tab", 2);
    Run(2);
    EXPECT_EQ(list->GetViewRange().y, 1200);
    list->GoToPage(-1, true);
    EXPECT_EQ(around->CurrentPage("tab"), 3);
}

}  // namespace
