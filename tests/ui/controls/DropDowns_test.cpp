// Controls that open a list below themselves.
#include "support/engine/Fonts.h"
#include "support/ui/UiTest.h"
#include "ui/containers/UList.h"
#include "ui/controls/UAutoComplete.h"
#include "ui/controls/USelector.h"
#include "ui/drawables/UText.h"

using namespace Lumora;

namespace {

const std::string TOUCH =
    R"({ "name": "Touch", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } })";

class DropDownTest : public test::UiTest {
protected:
    DropDownTest() {
        test::AddFonts();
        popup_ = &MakeWidget<UComponent>(
            R"({ "rect": { "size": [200, 300], "position": [0, 800] }, "components": { "UComponent": {} }, "children": [ )" + TOUCH + R"(,
            { "name": "List", "rect": { "size": [200, 300] }, "components": { "UList": { "visibility": "Visible", "templateTool": { "rawItems": [ { "inside": "../Line" } ] },
              "maskTool": { "maskType": "Rect" }, "scrollTool": { "scrollType": "Vertical" }, "layoutTool": { "layoutType": "Vertical" } } } },
            { "name": "Line", "active": false, "rect": { "size": [200, 100] }, "components": { "UButton": { "visibility": "Visible" } }, "children": [ )" +
            TOUCH + " ] } ] }");
        Config().selectorPopup = FWidgetTemplate(popup_.Get());
    }
    ~DropDownTest() override { EndEngine(); }

    USelector& MakeSelector(const std::string& fields = "") {
        auto& made =
            MakeWidget<USelector>(R"({ "rect": { "size": [200, 100] }, "components": { "USelector": { "visibility": "Visible", "useDefaultData": true,
            "defaultData": [ { "id": "a", "label": "A" }, { "id": "b", "label": "B" }, { "id": "c", "label": "C" } ],
            "controllerList": [ { "controllerName": "expand", "pages": ["closed", "opened"] } ])" +
                                  fields + R"( } }, "children": [ )" + TOUCH + R"(,
            { "name": "Title", "rect": {}, "components": { "UText": {} } }, { "name": "PlaceHolder", "rect": {}, "components": { "UText": {} } } ] })");
        made.onSelectedChanged.AddListener(
            engine::Callback<USelector*>([this](USelector* selector) { heard_ += std::to_string(selector->SelectedIndex()); }));
        Step(2);
        return made;
    }
    void TapOption(UPopupTool& tool, int index) {
        Step(2);
        Tap(*tool.PopupInstance()->GetChild<UList>("List", 2)->GetChildAt(index));
    }

    Ref<UComponent> popup_;
    std::string heard_;
};

TEST_F(DropDownTest, ASelectorShowsWhatIsChosenInItsList) {
    USelector& selector = MakeSelector(R"(, "hideOnClick": true, "cancelSupport": true)");
    EXPECT_TRUE(selector.PlaceHolder()->IsActiveAndEnabled());
    Tap(selector);
    EXPECT_TRUE(selector.IsPopup());
    EXPECT_EQ(selector.CurrentPage("expand"), 1);
    TapOption(selector.PopupTool(), 2);
    EXPECT_EQ(heard_, "2");
    EXPECT_EQ(selector.Title()->Text(), "C");
    EXPECT_FALSE(selector.PlaceHolder()->IsActiveAndEnabled());
    EXPECT_FALSE(selector.IsPopup());
    EXPECT_EQ(selector.CurrentPage("expand"), 0);
    Run(0.5f);
    Tap(selector);
    TapOption(selector.PopupTool(), 2);
    EXPECT_EQ(selector.SelectedIndex(), -1) << "taken back";
    Run(0.5f);
    Tap(selector);
    Tap(selector);
    EXPECT_FALSE(selector.IsPopup());
    selector.SetInteractable(false);
    Tap(selector);
    EXPECT_FALSE(selector.IsPopup());
}

TEST_F(DropDownTest, AnOpenListShowsWhatAListenerHasSelectedInstead) {
    USelector& selector = MakeSelector();
    selector.onSelectedChanged.AddListener([](USelector* told) { told->SetSelectedIndex(0); });
    Tap(selector);
    TapOption(selector.PopupTool(), 2);
    const UList& list = *selector.PopupTool().PopupInstance()->GetChild<UList>("List", 2);
    EXPECT_TRUE(list.GetChildAt(0)->IsSelected());
    EXPECT_FALSE(list.GetChildAt(2)->IsSelected());
}

TEST_F(DropDownTest, ATapWithinTheListReachesNothingBelowAndOneBesideItThatButton) {
    auto button = [this](const std::string& place) -> UButton& {
        return MakeWidget<UButton>(R"({ "rect": { "size": [200, 100], "position": )" + place +
                                   R"( }, "components": { "UButton": {} }, "children": [ )" + TOUCH + " ] }");
    };
    UButton &below = button("[0, -150]"), &beside = button("[300, 0]");
    for (UButton* each : {&below, &beside})
        each->onClick.AddListener([this, each, &below](UContent*, FPointerEventData&) { heard_ += each == &below ? "below" : "beside"; });
    USelector& selector = MakeSelector(R"(, "hideOnClick": true)");
    for (UButton* each : {&below, &beside}) {
        Tap(selector);
        Run(0.5f);
        Tap(*each);
        Run(0.5f);
        EXPECT_FALSE(selector.IsPopup());
    }
    EXPECT_EQ(heard_, "0beside") << "the first option, and the button beside it";
}

TEST_F(DropDownTest, AnOptionMayReplaceAllOptionsInItsOwnClick) {
    USelector& selector = MakeSelector();
    selector.onSelectedChanged.AddListener(engine::Callback<USelector*>([](USelector* self) {
        if (self->options.size() == 1) return;
        self->SetOptions({std::make_shared<FListItem>()});
        self->PopupTool().OpenPopup();
    }));
    Tap(selector);
    Ref<UComponent> first = selector.PopupTool().PopupInstance();
    TapOption(selector.PopupTool(), 1);
    EXPECT_FALSE(first);
    Step(2);
    EXPECT_EQ(selector.PopupTool().PopupInstance()->GetChild<UList>("List", 2)->itemData.size(), 1u);
}

TEST_F(DropDownTest, AnOpenListShowsTheOptionsThatHaveComeMeanwhile) {
    USelector& selector = MakeSelector();
    Tap(selector);
    Step(2);
    selector.SetOptions({selector.options[2]});
    EXPECT_EQ(selector.PopupTool().PopupInstance()->GetChild<UList>("List", 2)->itemData, selector.options);
    TapOption(selector.PopupTool(), 0);
    EXPECT_EQ(selector.Title()->Text(), "C");
}

TEST_F(DropDownTest, WhatIsChosenIsInViewWhenItOpens) {
    USelector& selector = MakeSelector();
    USelector::Options years(30);
    for (auto& year : years) year = std::make_shared<FListItem>();
    selector.SetOptions(years);
    selector.SetSelectedIndex(20);
    Tap(selector);
    Step();
    EXPECT_TRUE(selector.PopupTool().PopupInstance()->GetChild<UList>("List", 2)->GetChildAt(20));
}

TEST_F(DropDownTest, AFieldProposesHowItsTextMayGoOn) {
    auto& field = MakeWidget<UAutoComplete>(
        R"({ "rect": { "size": [200, 100] }, "components": { "UAutoComplete": { "visibility": "Visible" } }, "children": [ )" + TOUCH + R"(,
        { "name": "InputText", "rect": { "size": [200, 100] }, "components": { "UText": { "fontData": { "font": "display" } } } } ] })");
    Step(2);
    std::vector<std::string> asked;
    field.onAutoComplete = [&](const std::string& text) {
        asked.push_back(text);
        return text == "b" ? UAutoComplete::Candidates{"bern|Bern, on the Aare", "bar|"} : UAutoComplete::Candidates{};
    };
    field.SetText("b");
    ASSERT_TRUE(field.PopupTool().IsOpen());
    Step(2);
    const auto& records = field.PopupTool().PopupInstance()->GetChild<UList>("List", 2)->itemData;
    ASSERT_EQ(records.size(), 2u);
    EXPECT_EQ(records[0]->label, "Bern, on the Aare");
    EXPECT_EQ(records[1]->id, "bar|") << "a bar at the end belongs to the text";
    TapOption(field.PopupTool(), 0);
    EXPECT_EQ(field.Text(), "bern");
    EXPECT_EQ(asked, (std::vector<std::string>{"b", "bern"}));
    EXPECT_FALSE(field.PopupTool().IsOpen()) << "nothing more to propose";
    Step(2);
    EXPECT_TRUE(field.IsEditing());
    engine::Keyboard::FeedText("e");
    Step();
    EXPECT_EQ(field.Text(), "berne") << "one writes on behind what one chose";
    Run(0.5f);  // so that the next tap is no double tap
    field.popupSetting.forceStayHierarchy = true;
    field.SetText("b");
    TapOption(field.PopupTool(), 0);
    engine::Keyboard::FeedText("e");
    Step();
    EXPECT_EQ(field.Text(), "berne") << "also when a list below the field leaves it its selection";
    field.SetText("b");
    field.DeactivateInputField(true);
    EXPECT_FALSE(field.PopupTool().IsOpen());
    field.ActivateInputField();
    Step();
    field.onEndEdit.AddListener([&](const std::string&, bool) { field.SetText("b"); });
    field.SetText("be");
    field.SetActive(false);
    EXPECT_FALSE(field.PopupTool().IsOpen()) << "no list beside a hidden field";
    field.SetText("");
    field.SetText("b");
    EXPECT_FALSE(field.PopupTool().IsOpen()) << "nor later";
}

}  // namespace
