#include "ui/controls/UButton.h"

#include "engine/canvas/EventSystem.h"
#include "engine/scene/Assets.h"
#include "engine/system/Input.h"
#include "support/engine/Fonts.h"
#include "support/ui/UiTest.h"
#include "ui/core/Utils.h"
#include "ui/widgets/IScrollable.h"
#include "ui/widgets/RedDotMgr.h"

using namespace Lumora;

namespace {

const std::string BOX =
    R"("children": [ { "name": "Box", "rect": { "size": [100, 100] }, "components": { "URayBox": { "visibility": "Visible" } } } ])";

class ButtonTest : public test::UiTest {
protected:
    /// Makes a component with a controller "tab" of three pages, and `count` buttons side by side, one for each page.
    UComponent& MakeGroup(const std::string& type, int count) {
        std::string buttons;
        for (int i = 0; i < count; ++i)
            buttons += std::string(i ? ", " : "") + R"({ "name": ")" + std::to_string(i) + R"(", "rect": { "size": [100, 100], "position": [)" +
                       std::to_string(i * 150) + R"(, 0] }, "components": { "UButton": { "visibility": "Visible", "buttonType": ")" + type +
                       R"(", "buttonControllerName": "tab", "buttonPageIndex": )" + std::to_string(i) + "} }, " + BOX + "}";
        auto& group = MakeWidget<UComponent>(
            R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "tab", "pages": ["a", "b", "c"] } ] } },
            "children": [ )" +
            buttons + "] }");
        Step();
        for (int i = 0; i < count; ++i)
            Button(group, i).onSelectChanged.AddListener(
                [this, i](UButton*, bool isSelected) { heard_ += (isSelected ? "+" : "-") + std::to_string(i); });
        return group;
    }
    static UButton& Button(const UComponent& group, int index) { return *group.GetChildWithPath<UButton>(std::to_string(index)); }
    UButton& MakeButton(const std::string& fields = "", engine::Object* parent = nullptr) {
        auto& made = MakeWidget<UButton>(
            R"({ "rect": { "size": [100, 100] }, "components": { "UButton": { "visibility": "Visible")" + fields + "} }, " + BOX + "}", parent);
        made.onClick.AddListener([this](UContent*, FPointerEventData&) { heard_ += "c"; });
        Step();
        return made;
    }

    std::string heard_;
};

TEST_F(ButtonTest, ThePageOfTheGroupTellsWhoIsSelected) {
    UComponent& group = MakeGroup("Radio", 3);
    EXPECT_TRUE(Button(group, 0).IsSelected());
    Tap(Button(group, 2));
    EXPECT_EQ(group.CurrentPage("tab"), 2);
    EXPECT_EQ(heard_, "-0+2");
    Tap(Button(group, 2));
    EXPECT_EQ(heard_, "-0+2") << "a radio button stays selected";
    group.TryChangePage("tab", 1);
    EXPECT_EQ(heard_, "-0+2+1-2");

    group.onTryChangePage.AddListener([&](const std::string&, int page) {
        if (page == 0) group.TryChangePage("tab", 1);
    });
    Tap(Button(group, 0));
    EXPECT_TRUE(Button(group, 1).IsSelected());
    EXPECT_FALSE(Button(group, 0).IsSelected()) << "a listener has refused its page";
}

TEST_F(ButtonTest, ACheckButtonTurnsItsGroupAwayAgain) {
    UComponent& group = MakeGroup("Check", 2);
    Tap(Button(group, 1));
    EXPECT_EQ(group.CurrentPage("tab"), 1);
    Tap(Button(group, 1));
    EXPECT_NE(group.CurrentPage("tab"), 1);
    EXPECT_FALSE(Button(group, 1).IsSelected());
}

TEST_F(ButtonTest, AListenerCanTakeASelectionBack) {
    UComponent& group = MakeGroup("Check", 2);
    Button(group, 1).onSelectChanged.AddListener([](UButton* button, bool isSelected) {
        if (isSelected) button->SetIsSelected(false);
    });
    Tap(Button(group, 1));
    EXPECT_FALSE(Button(group, 1).IsSelected());
    EXPECT_TRUE(Button(group, 0).IsSelected()) << "its group stays where it was";
}

TEST_F(ButtonTest, ADoubleClickIsOneWhereTheTemplateSaysSo) {
    UButton& button = MakeButton(R"(, "enabledQuickClick": false)");
    for (int i = 0; i < 3; ++i) Tap(button);
    EXPECT_EQ(heard_, "c");
    Run(0.3f);
    for (int i = 0; i < 9; ++i) {
        Tap(button);
        Run(0.1f);
    }
    EXPECT_EQ(heard_, "cccc") << "who goes on hammering is heard";
}

TEST_F(ButtonTest, ADelayedClickIsIgnoredForTheSameReasonsAsOthers) {
    UButton& button = MakeButton(R"(, "enabledDoubleClick": true, "enabledQuickClick": false, "enabledClosingClick": false)");
    Tap(button);
    Run(0.22f);
    Tap(button);
    Run(0.4f);
    EXPECT_EQ(heard_, "c") << "the second tap was too late for a double click, but too quick for another click";
    Press(button);
    engine::EventSystem::Get().Spend(test::PlaceOnScreen(button));
    Lift();
    Run(0.4f);
    EXPECT_EQ(heard_, "c") << "the press has closed something";

    button.SetVisibility(EVisibility::SelfHitTestInvisible);
    Tap(button);
    Run(0.4f);
    EXPECT_EQ(heard_, "cc") << "its box takes the touches";
    Tap(button);
    button.SetRenderOpacity(0);
    Run(0.4f);
    EXPECT_EQ(heard_, "cc") << "it has disappeared";
}

TEST_F(ButtonTest, AClickAtItsEdgeCountsThoughTheButtonShrinksUnderTheFinger) {
    UButton& button = MakeButton(R"(, "pressScaleValue": 0.9)");
    for (float place : {49.0f, 40.0f}) {  // the second tap comes while the button is still growing back
        Press(button, {place, 0});
        Step(15);
        Lift();
    }
    EXPECT_EQ(heard_, "cc");
}

TEST_F(ButtonTest, ALongPressIsNoClick) {
    UButton& button = MakeButton(R"(, "enabledLongPress": true)");
    button.onBeginLongPress.AddListener([&](UButton*) { heard_ += "b"; });
    button.onLongPress.AddListener([&](UButton*, float) { heard_ += "r"; });
    button.onEndLongPress.AddListener([&](UButton*) { heard_ += "e"; });
    Press(button);
    Run(0.45f);
    Lift();
    EXPECT_EQ(heard_, "brre");
    Tap(button);
    EXPECT_EQ(heard_, "brrec");
}

TEST_F(ButtonTest, OnlyTheFirstMouseButtonPressesLongOrTwice) {
    UButton& button = MakeButton(R"(, "enabledLongPress": true, "enabledDoubleClick": true)");
    button.onBeginLongPress.AddListener([&](UButton*) { heard_ += "b"; });
    button.onDoubleClick.AddListener([&](UButton*, FPointerEventData&) { heard_ += "d"; });
    engine::Input::FeedMouse(test::PlaceOnScreen(button));
    auto press = [&](int mouseButton, float seconds) {
        engine::Input::FeedMouseButton(mouseButton, true);
        Run(seconds);
        engine::Input::FeedMouseButton(mouseButton, false);
        Step();
    };
    press(1, 0.5f);
    EXPECT_EQ(heard_, "");
    press(0, 0.05f);
    press(1, 0.05f);
    Run(0.3f);
    EXPECT_EQ(heard_, "c");
    press(0, 0.05f);
    press(0, 0.05f);
    press(0, 0.5f);
    EXPECT_EQ(heard_, "cdb");
}

TEST_F(ButtonTest, AKeyPressesAButtonForAMoment) {
    UButton& button = MakeButton(R"(, "controllerList": [ { "controllerName": "button", "pages": ["normal", "pressed"] } ])");
    button.Focus();
    engine::EventSystem::Get().Submit();
    EXPECT_EQ(heard_, "c");
    EXPECT_EQ(button.CurrentPage("button"), 1);
    Run(0.3f);
    EXPECT_EQ(button.CurrentPage("button"), 0);
    button.SetInteractable(false);
    button.Focus();
    engine::EventSystem::Get().Submit();
    EXPECT_EQ(heard_, "c") << "a disabled one takes no key";
}

TEST_F(ButtonTest, ABadgeFollowsItsKeyAndIsUsedAgain) {
    UComponent& marker = MakeWidget<UComponent>(R"({ "rect": {}, "components": { "UComponent": {} } })");
    Config().redDotInfo = {{"dot", FWidgetTemplate(&marker), {}}};
    RedDotMgr::SetRedDot(true, {"shop", "chest"});
    UButton& button = MakeButton(
        R"(, "redKey": "chest", "templateKey": "dot", "controllerList": [ { "controllerName": "red_dot", "pages": ["enabled", "disabled"] } ])");
    Ref<UComponent> badge = button.RedDot();
    ASSERT_TRUE(badge);
    EXPECT_EQ(button.CurrentPage("red_dot"), 0);
    RedDotMgr::SetRedDot(false, {"shop", "chest"});
    EXPECT_EQ(button.RedDot(), nullptr);
    EXPECT_EQ(button.CurrentPage("red_dot"), 1);
    RedDotMgr::SetRedDot(true, {"shop", "chest"});
    EXPECT_EQ(button.RedDot(), badge.Get());
    for (const char* key : {"chest", ""}) {
        auto& copy = *static_cast<UButton*>(Utils::InstantiateWidget(&button, &Root()));
        copy.SetRedKey(key);
        Step();
        EXPECT_EQ(copy.GetObject().GetAllInChildren<UComponent>().size(), *key ? 2u : 1u) << "itself, and the badge of its key";
        copy.DestroySafely();
    }
    button.SetRedKey("other");
    EXPECT_EQ(button.RedDot(), nullptr);
    RedDotMgr::SetRedDot(false, {"shop", "chest"});
    RedDotMgr::SetRedDot(true, {"shop", "other"});
    EXPECT_EQ(button.RedDot(), badge.Get());
}

TEST_F(ButtonTest, ATemplateCanNotNameAChildAsItsBadge) {
    for (const char* control : {"UButton", "USelector"}) {
        ExpectLog("unknown key \"redDot\"");
        Make(std::string(R"({ "rect": {}, "components": { ")") + control +
             R"(": { "redDot": "Badge" } }, "children": [ { "name": "Badge", "rect": {}, "components": { "UComponent": {} } } ] })");
    }
}

TEST_F(ButtonTest, ABadgeShownByHandOutlastsTheStart) {
    for (bool isShown : {true, false}) {
        auto& button = MakeWidget<UButton>(
            R"({ "components": { "UButton": { "controllerList": [ { "controllerName": "red_dot", "pages": ["disabled", "enabled"] } ] } } })");
        button.SetRedDot(isShown);
        Step();
        EXPECT_EQ(button.CurrentPage("red_dot"), isShown ? 1 : 0);
    }
}

TEST_F(ButtonTest, ATouchOnTheButtonClosesItsTooltipForGood) {
    UComponent& bubble = MakeWidget<UComponent>(R"({ "rect": { "size": [10, 10] }, "components": { "UComponent": {} } })");
    Config().tooltip = FWidgetTemplate(&bubble);
    UButton &button = MakeButton(R"(, "enabledTooltip": true, "tooltipMode": "Click")"),
            &other = MakeButton(R"(, "enabledTooltip": true, "forceOneTooltip": true)");
    other.SetAnchoredPosition({300, 0});
    for (UButton* one : {&button, &other}) {
        const std::string name = one == &button ? "1" : "2";
        one->Tooltip().onTooltipPopup.AddListener([this, name](UButton*, bool isOpen) { heard_ += (isOpen ? "+" : "-") + name; });
        one->Tooltip().onRenderTooltip.AddListener([this, name](UButton*, UComponent*) { heard_ += "r" + name; });
    }
    Tap(button);
    EXPECT_EQ(heard_, "+1r1c");
    Run(0.3f);
    Tap(button);
    Step(2);
    EXPECT_EQ(heard_, "+1r1c-1c");
    Tap(button);
    other.Tooltip().Open();
    EXPECT_EQ(heard_, "+1r1c-1c+1r1c+2-1r2");
    other.SetInteractable(false);
    EXPECT_FALSE(other.Tooltip().IsOpen());
}

TEST_F(ButtonTest, ATooltipCanBeFollowedByTheNextOne) {
    UComponent& bubble = MakeWidget<UComponent>(R"({ "rect": { "size": [10, 10] }, "components": { "UComponent": {} } })");
    Config().tooltip = FWidgetTemplate(&bubble);
    UButton& button = MakeButton(R"(, "forceOneTooltip": true)");
    bool opensNext = true;
    button.Tooltip().onTooltipPopup.AddListener([&](UButton* self, bool isOpen) {
        if (!isOpen && std::exchange(opensNext, false)) self->Tooltip().Open();
    });
    button.Tooltip().Open();
    button.Tooltip().Close(false);
    EXPECT_TRUE(button.Tooltip().IsOpen());
    button.Tooltip().Close();
}

TEST_F(ButtonTest, APromptTellsWhyAButtonCannotBePressed) {
    test::AddFonts();
    Config().tooltip = FWidgetTemplate(engine::Load<engine::Template>("ui/tooltip"));
    UButton& button = MakeButton(R"(, "interactable": false, "enabledPromptPopup": true)");
    std::string shown;
    button.Tooltip().onRenderTooltip.AddListener([&](UButton*, UComponent* popup) { shown += popup->GetObject().Name() + " "; });
    Tap(button);
    Step(2);
    EXPECT_EQ(shown, "") << "no template is configured";
    button.Tooltip().promptPopupUrl = "ui/prompt";
    for (int i = 0; i < 2; ++i) {
        Tap(button);
        Step(2);
        EXPECT_TRUE(button.Tooltip().IsPromptOpen());
        button.Tooltip().Close();
    }
    button.Tooltip().SetMode(ETooltipMode::LongPress);
    Tap(button);
    EXPECT_TRUE(button.Tooltip().IsOpen());
    Press(button, {300, -300});
    EXPECT_FALSE(button.Tooltip().IsOpen()) << "also where a tooltip ends with the press";
    Lift();
    button.SetInteractable(true);
    button.Tooltip().Open();
    button.Tooltip().OpenWithUrl("ui/badge");
    Step(2);
    EXPECT_EQ(shown, "Prompt Prompt Prompt Tooltip Badge ");
    EXPECT_FALSE(button.Tooltip().IsPromptOpen());
    EndEngine();
}

TEST_F(ButtonTest, ATooltipStaysWhileAFingerIsOnItsButton) {
    UComponent& bubble = MakeWidget<UComponent>(R"({ "rect": { "size": [10, 10] }, "components": { "UComponent": {} } })");
    Config().tooltip = FWidgetTemplate(&bubble);
    UButton& button = MakeButton(R"(, "enabledTooltip": true, "tooltipMode": "Hover")");
    Press(button);
    Step(3);
    EXPECT_TRUE(button.Tooltip().IsOpen());
    Lift();
    EXPECT_FALSE(button.Tooltip().IsOpen());
}

TEST_F(ButtonTest, AButtonMayGoInItsOwnClick) {
    Ref<UButton> button = &MakeButton(R"(, "enabledClickSound": true, "enabledTooltip": true, "tooltipMode": "Click")");
    button->onClick.AddListener([&](UContent* self, FPointerEventData&) {
        MakeButton();
        self->DestroySafely();
    });
    Tap(*button);
    Step(2);
    EXPECT_FALSE(button);
    EXPECT_EQ(heard_, "c");
}

TEST_F(ButtonTest, AClickCountsAlsoWhenItHidesItsButtonOrSwitchesItOff) {
    UComponent& group = MakeGroup("Default", 0);
    UButton& opener =
        MakeButton(R"(, "buttonControllerName": "tab", "buttonPageIndex": 1, "activeCtrl": { "controllerName": "tab", "selectPages": [0] })",
                   &group.GetObject());
    Tap(opener);
    EXPECT_FALSE(opener.IsActiveAndEnabled());
    Run(0.3f);  // the next button lies in the place of this one: an immediate tap would be a double tap
    UButton& once = MakeButton(R"(, "buttonType": "Check")");
    once.onSelectChanged.AddListener([](UButton* self, bool) { self->SetInteractable(false); });
    Tap(once);
    EXPECT_EQ(heard_, "cc");
}

TEST_F(ButtonTest, ADragStaysWithinTheWidgetAround) {
    UWidget& list = MakeWidget(
        R"({ "rect": { "size": [400, 400] }, "components": { "UWidget": {} }, "children": [ { "name": "Content", "rect": { "size": [100, 1000] } } ] })");
    UButton& item = MakeButton(R"(, "draggable": true)", list.GetObject().FindChild("Content"));
    Drag(item, {}, {300, 300});
    EXPECT_EQ(item.Position() - list.Position(), Vector3(150, 150, 0));
}

TEST_F(ButtonTest, NothingIsDroppedOnItself) {
    UButton& item = MakeButton(R"(, "draggable": true, "dropable": true, "dynamicUpdateDropWidget": true, "useParentBounds": false)");
    item.onEnterDropWidget.AddListener([this](UWidget*) { heard_ += "over "; });
    Drag(item, {}, {0, 200});
    EXPECT_EQ(heard_, "");
}

/// A list that only records in `heard` what buttons hand to it: begin ("b"), drag ("d") and end ("e") of drags, and stops ("s").
class TestList : public UWidget, public IBubbleDraggable, public IScrollable {
public:
    std::string heard;
    engine::RectTransform* GetRectTransform() const override { return UWidget::GetRectTransform(); }
    void OnBubbleInitDrag(FPointerEventData&) override {}
    void OnBubbleBeginDrag(FPointerEventData&) override { heard += "b"; }
    void OnBubbleDrag(FPointerEventData&) override {
        if (!heard.ends_with("d")) heard += "d";
    }
    void OnBubbleEndDrag(FPointerEventData&) override { heard += "e"; }
    void SetScrollDisabled(bool) override {}
    void StopScroll() override { heard += "s"; }
    void GoToPos(Vector2, bool) override {}
    Vector2 NormalizedScrollPosition() const override { return {}; }
    void SetNormalizedScrollPosition(Vector2) override {}
    engine::Vector4 GetViewRange() const override { return {}; }
    void RegisterToScrollEndEvent(const engine::Callback<>&) override {}
    void UnRegisterToScrollEndEvent(const engine::Callback<>&) override {}
    void RegisterToScrollEvent(const engine::Callback<Vector2>&) override {}
    void UnRegisterToScrollEvent(const engine::Callback<Vector2>&) override {}
};
REGISTER_COMPONENT(TestList)

class SharedDragTest : public ButtonTest {
protected:
    SharedDragTest() : list_(MakeWidget<TestList>(R"({ "rect": { "size": [400, 400] }, "components": { "TestList": {} } })")) {}
    UButton& MakeItem(const std::string& mode) {
        return MakeButton(R"(, "draggable": true, "useParentBounds": false, "enabledDraggingClick": false, "dragMode": ")" + mode + "\"",
                          &list_.GetObject());
    }

    TestList& list_;
};

TEST_F(SharedDragTest, TheDirectionOfASwipeTellsWhoMoves) {
    UButton& item = MakeItem("VerticalDrag");
    Vector3 start = item.Position();
    Drag(item, {}, {150, 10});
    EXPECT_EQ(list_.heard, "bde");
    EXPECT_EQ(item.Position(), start);
    Drag(item, {}, {10, 250});
    EXPECT_EQ(list_.heard, "bde");
    EXPECT_NEAR(item.Position().y - start.y, 250, 1);
    EXPECT_EQ(heard_, "") << "no swipe is a click";
}

TEST_F(SharedDragTest, ASwipeThatEndsOnItsButtonClicksOnlyWhereThatIsAllowed) {
    UButton& item = MakeItem("VerticalDrag");
    for (bool isAllowed : {false, true}) {
        item.enabledDraggingClick = isAllowed;
        Drag(item, {-40, 0}, {40, 0});
        EXPECT_EQ(heard_, isAllowed ? "c" : "");
    }
}

TEST_F(SharedDragTest, ADragChangesHandsAtTheEdgeOfTheList) {
    UButton& item = MakeItem("VerticalBound");
    Press(item, {30, 0});
    Move(item, {30, 60});
    Move(item, {30, 120});
    EXPECT_EQ(list_.heard, "bd");
    Vector2 outside = test::PlaceOnScreen(list_, {30, 300});
    Touch(engine::TouchPhase::Moved, outside);
    Step();
    EXPECT_EQ(list_.heard, "bdes");
    Touch(engine::TouchPhase::Moved, outside + Vector2{0, 10});
    Step();
    EXPECT_NEAR(item.AnchoredPosition().x, 30, 1) << "it is under the pointer now";
    EXPECT_NEAR(item.AnchoredPosition().y, 310, 1);
}

TEST_F(SharedDragTest, AnItemThatGoesEndsTheListsDrag) {
    UButton& item = MakeItem("AfterLongPress");
    Press(item);
    Move(item, {0, 50});
    Move(item, {0, 90});
    item.SetActive(false);
    EXPECT_EQ(list_.heard, "bde");
}

TEST_F(ButtonTest, WhatIsHiddenDuringItsDragStaysHidden) {
    const std::string draggable = R"(, "draggable": true, "useParentBounds": false)";
    UButton& dropped = MakeButton(draggable);
    dropped.onEndDrag.AddListener([&](UWidget*, FPointerEventData&) { dropped.SetVisibility(EVisibility::Collapsed); });
    Drag(dropped, {}, {0, 100});
    EXPECT_EQ(dropped.Visibility(), EVisibility::Collapsed);
    UButton& interrupted = MakeButton(draggable);
    Press(interrupted);
    Move(interrupted, {0, 100});
    ASSERT_TRUE(interrupted.IsDragging());
    interrupted.SetVisibility(EVisibility::Hidden);
    EXPECT_FALSE(interrupted.IsActiveAndEnabled());
}

TEST_F(ButtonTest, ACopyStaysWithWhoTakesItThoughItsButtonGoes) {
    UButton& button = MakeButton(R"(, "draggable": true, "useParentBounds": false, "replicaSelf": true, "customReplicaDestroy": true)");
    Ref<UWidget> copy;
    button.onEndDrag.AddListener([&](UWidget*, FPointerEventData&) {
        copy = button.ReplicaWidget();
        button.SetActive(false);
    });
    Drag(button, {}, {0, 100});
    EXPECT_TRUE(copy);
    EXPECT_EQ(UComponent::DraggingWidget(), nullptr);
}

TEST_F(ButtonTest, OneThingIsDraggedAtATime) {
    const std::string draggable = R"(, "draggable": true, "useParentBounds": false)";
    UButton &first = MakeButton(draggable), &second = MakeButton(draggable);
    second.SetAnchoredPosition({300, 0});
    first.replicaSelf = true;
    std::string told;
    for (UButton* button : {&first, &second}) {
        button->onBeginDrag.AddListener([&](FPointerEventData&) { told += "b"; });
        button->onEndDrag.AddListener([&](UWidget*, FPointerEventData&) { told += "e"; });
    }
    Press(first);
    Move(first, {0, 50});
    Ref<UWidget> replica = first.ReplicaWidget();
    ASSERT_TRUE(replica);
    EXPECT_EQ(UComponent::RawDraggingWidget(), &first);
    Press(second, {}, 1);
    Move(second, {0, 50}, 1);
    EXPECT_FALSE(second.IsDragging());
    Lift(1);
    first.SetActive(false);
    EXPECT_FALSE(replica);
    EXPECT_EQ(UComponent::DraggingWidget(), nullptr);
    EXPECT_EQ(told, "b") << "what is interrupted does not end";
    Lift();
    Drag(second, {}, {0, 60});
    EXPECT_EQ(told, "bbe");
}

}  // namespace
