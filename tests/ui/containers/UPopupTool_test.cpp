#include "ui/containers/UPopupTool.h"

#include "engine/canvas/Canvas.h"
#include "engine/system/Screen.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"
#include "ui/widgets/EventListeners.h"

using engine::Canvas;
using namespace Lumora;

namespace {

class PopupToolTest : public test::UiTest {
protected:
    PopupToolTest()
        : owner_(MakeWidget(R"({ "rect": { "size": [200, 100], "position": [0, 300] }, "components": { "URayBox": { "visibility": "Visible" } } })")),
          bubble_(MakeWidget<UComponent>(R"({ "rect": { "size": [120, 60] }, "components": { "UComponent": {
              "controllerList": [ { "controllerName": "direction", "pages": ["none", "up", "down", "left", "right"] } ] } }, "children": [
              { "name": "Box", "rect": { "size": [120, 60] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })")),
          tool_(std::make_unique<UPopupTool>(owner_, setting_)) {
        bubble_.SetActive(false);
        setting_.popupTemplate = FWidgetTemplate(&bubble_);
        tool_->onPopup.AddListener([this](bool isOpen) { heard_ += isOpen ? "o" : "c"; });
        tool_->onRenderPopup.AddListener([this](UComponent*) { heard_ += "r"; });
        Step();
    }
    void Open() { tool_->OpenPopup(); }

    FPopupSetting setting_;
    UWidget& owner_;
    UComponent& bubble_;
    std::unique_ptr<UPopupTool> tool_;
    std::string heard_;
};

TEST_F(PopupToolTest, ItOpensTowardsTheMiddleOfTheScreen) {
    setting_.padding = 10;
    setting_.horizontalAlignment = EHorizontalAlignment::Center;
    Open();
    UComponent* popup = tool_->PopupInstance();
    EXPECT_EQ(heard_, "or");
    EXPECT_EQ(popup->CurrentPage("direction"), 2);
    Vector3 below = popup->Position() - owner_.Position();
    EXPECT_NEAR(below.x, 0, 0.01f);
    EXPECT_NEAR(below.y, -60, 0.01f) << "its upper edge, 10 below the owner";
    EXPECT_EQ(popup->GetObject().Get<Canvas>()->order, 30000);
}

TEST_F(PopupToolTest, ItKeepsItsSizeIfAPressHasJustShrunkItsOwner) {
    owner_.GetTransform().SetLocalScale({0.9f, 0.9f, 1});
    Open();
    EXPECT_EQ(tool_->PopupInstance()->GetTransform().LocalScale(), Vector3(1, 1, 1));
}

TEST_F(PopupToolTest, ATouchElsewhereClosesIt) {
    ClickEventListener::Get(owner_.GetObject());
    setting_.includeSelf = false;
    Tap(owner_);
    Open();
    Step(3);
    Tap(owner_);
    EXPECT_TRUE(tool_->IsOpen()) << "the second half of a double click";
    setting_.includeSelf = true;
    Run(0.3f);
    Tap(*tool_->PopupInstance());
    Tap(owner_);
    EXPECT_TRUE(tool_->IsOpen());
    setting_.includeSelf = false;
    Run(0.3f);
    Tap(owner_);
    EXPECT_FALSE(tool_->IsOpen());
    EXPECT_TRUE(tool_->PopupInstance()) << "it fades out";
    EXPECT_FALSE(tool_->PopupInstance()->GetChildWithPath("Box")->IsRaycastable()) << "and takes no touches any more";
    Run(0.3f);
    EXPECT_FALSE(tool_->PopupInstance());
    EXPECT_EQ(heard_, "orc");
}

TEST_F(PopupToolTest, AClickElsewhereClosesIt) {
    Open();
    Step();  // touches can hit it once it has been drawn
    auto click = [this](Vector2 place) {
        engine::Input::FeedMouse(place);
        for (bool isDown : {true, false}) engine::Input::FeedMouseButton(0, isDown);
        Step(2);
    };
    click(test::PlaceOnScreen(*tool_->PopupInstance()));
    EXPECT_TRUE(tool_->IsOpen());
    click({100, 100});
    EXPECT_FALSE(tool_->IsOpen());
}

TEST_F(PopupToolTest, ATouchOnItsBlockerReachesNothingBelow) {
    auto& below = MakeWidget<UButton>(R"({ "rect": { "size": [200, 200], "position": [0, -400] }, "components": { "UButton": {} }, "children": [
        { "rect": { "size": [200, 200] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })");
    int clicks = 0;
    below.onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    setting_.blockRaycast = true;
    Open();
    Run(0.3f);
    Tap(below);
    EXPECT_FALSE(tool_->IsOpen());
    EXPECT_EQ(clicks, 0);
    Tap(below);
    EXPECT_EQ(clicks, 1) << "while it still fades";
    const engine::Object& canvas = owner_.ParentCanvas()->GetObject();
    EXPECT_TRUE(canvas.FindChild("PopupRaycastBlocker"));
    Run(1);
    EXPECT_FALSE(canvas.FindChild("PopupRaycastBlocker")) << "it goes with the popup";
}

TEST_F(PopupToolTest, OneOverTheWholeCanvasAlsoLiesBehindTheNotch) {
    engine::Screen::SetSafeArea(engine::Rect{0, 0, 1080, 1800});
    setting_.popupDirection = EPopupDirection::FixedFill;
    Open();
    engine::Screen::SetSafeArea(std::nullopt);
    EXPECT_EQ(tool_->PopupInstance()->RectSize(), Vector2(1080, 1920));
    EXPECT_EQ(tool_->PopupInstance()->Position().XY(), UWidget::RootPosition().XY());
}

TEST_F(PopupToolTest, ItLiesAboveWhoeverOpenedIt) {
    for (auto [owner, popup] : {std::pair{29999, 30000}, {30000, 30001}, {32767, 32767}}) {
        Canvas& canvas = owner_.GetObject().GetOrAdd<Canvas>();
        canvas.overridesSorting = true;
        canvas.order = owner;
        Open();
        EXPECT_EQ(tool_->PopupInstance()->GetObject().Get<Canvas>()->order, popup);
    }
    owner_.GetObject().Get<Canvas>()->sortingLayer = engine::SortingLayer::FrontUI;
    Open();
    EXPECT_EQ(tool_->PopupInstance()->GetObject().Get<Canvas>()->sortingLayer, engine::SortingLayer::FrontUI) << "as panels have it";
}

TEST_F(PopupToolTest, OpeningAgainReplacesWhatIsThere) {
    Open();
    Ref<UComponent> first = tool_->PopupInstance();
    Open();
    EXPECT_FALSE(first);
    EXPECT_EQ(heard_, "orcor");
    Ref<UComponent> second = tool_->PopupInstance();
    tool_ = nullptr;
    EXPECT_FALSE(second) << "it goes with its owner";
}

TEST_F(PopupToolTest, AListenerCanCloseItAtOnce) {
    tool_->onPopup.AddListener([this](bool isOpen) {
        if (isOpen) tool_->ClosePopup(false);
    });
    Open();
    EXPECT_EQ(heard_, "oc");
    Run(0.3f);
    EXPECT_FALSE(tool_->PopupInstance());
}

TEST_F(PopupToolTest, AListenerCanOpenTheNextOneWhileItCloses) {
    Open();
    Ref<UComponent> first = tool_->PopupInstance();
    bool opensNext = true;
    tool_->onPopup.AddListener([&](bool isOpen) {
        if (!isOpen && std::exchange(opensNext, false)) Open();
    });
    tool_->ClosePopup(false);
    EXPECT_EQ(heard_, "orcor");
    Run(0.5f);
    EXPECT_FALSE(first) << "nobody could close it any more";
    EXPECT_TRUE(tool_->PopupInstance());
    opensNext = true;
    Open();
    EXPECT_EQ(heard_, "orcorcor") << "a single one, also if it replaces another";
    tool_->ClosePopup(true);
    EXPECT_FALSE(tool_->PopupInstance());
}

TEST_F(PopupToolTest, WhatReplacesAnotherIsOpenAtOnce) {
    engine::AnimationClip clip;
    clip.length = 0.5f;
    clip.tracks = {{"", "UComponent", "renderOpacity", {{0, 0}, {0.5f, 1}}, {}}};
    UComponent& source =
        MakeWidget<UComponent>(R"({ "rect": { "size": [120, 60] }, "components": { "UComponent": { "renderOpacity": 0 }, "ClipPlayer": {} } })");
    source.GetObject().Get<engine::ClipPlayer>()->AddClip("bubble_open_down", &clip);
    setting_.popupTemplate = FWidgetTemplate(&source);
    tool_->OpenPopup();
    Run(0.1f);
    EXPECT_LT(tool_->PopupInstance()->RenderOpacity(), 0.5f);
    tool_->OpenPopup();
    EXPECT_EQ(tool_->PopupInstance()->RenderOpacity(), 1);
    tool_ = nullptr;
    source.DestroySafely();
    Step();
}

}  // namespace
