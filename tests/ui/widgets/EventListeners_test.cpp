#include "ui/widgets/EventListeners.h"

#include "engine/canvas/EventSystem.h"
#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"

using namespace Lumora;
using engine::TouchPhase;
using engine::Vector2;

namespace {

using HeardLines = std::vector<std::string>;

class ListenerTest : public test::UiTest {
protected:
    ListenerTest()
        : box_(MakeWidget(R"({ "name": "Box", "rect": { "size": [400, 400] }, "components": { "URayBox": { "visibility": "Visible" } } })")) {
        Step();
    }

    /// Returns a listener that records `what` and the place of the event. It adds "-" if the event is not valid.
    PointerEventDelegate Note(std::string what) {
        return [this, what = std::move(what)](FPointerEventData& event) {
            lines_.push_back(what + (event.isValid ? "" : " -"));
            place_ = event.Position();
        };
    }
    HeardLines Take() { return std::exchange(lines_, {}); }
    ClickEventListener& Click() { return ClickEventListener::Get(box_.GetObject()); }

    UWidget& box_;
    HeardLines lines_;
    Vector2 place_;
};

TEST_F(ListenerTest, ALongPressIsNoClick) {
    auto& listener = Click();
    listener.onClick = Note("click");
    listener.onRelease = Note("release");
    listener.onBeginLongPress = [this] { lines_.emplace_back("begin"); };
    listener.onLongPress = [this](float lasted) { lines_.push_back("lasted " + std::to_string(static_cast<int>(lasted * 10 + 0.5f))); };
    listener.onEndLongPress = [this] { lines_.emplace_back("end"); };
    engine::Time::SetScale(0);
    Press(box_);
    Run(0.43f);
    Lift();
    EXPECT_EQ(Take(), (HeardLines{"begin", "lasted 0", "lasted 1", "end", "release"}));
    Tap(box_);
    EXPECT_EQ(Take(), (HeardLines{"release", "click"}));

    listener.longPressThreshold = 0.5f;
    Press(box_);
    Run(0.45f);
    EXPECT_EQ(Take(), HeardLines{});
    Run(0.1f);
    EXPECT_EQ(Take(), HeardLines{"begin"});
    Lift();
}

TEST_F(ListenerTest, ATapWaitsForASecondOne) {
    auto& listener = Click();
    listener.onClick = Note("click");
    Tap(box_);
    EXPECT_EQ(Take(), HeardLines{"click"});

    listener.onDoubleClick = Note("double");
    Tap(box_, {50, 0});
    Vector2 first = test::PlaceOnScreen(box_, {50, 0});
    Run(0.1f);
    EXPECT_EQ(Take(), HeardLines{});
    Run(0.15f);
    EXPECT_EQ(Take(), HeardLines{"click"});
    EXPECT_EQ(place_, first);

    Tap(box_);
    Tap(box_);
    Run(0.3f);
    EXPECT_EQ(Take(), HeardLines{"double"});

    Tap(box_);
    box_.SetVisibility(EVisibility::HitTestInvisible);
    Run(0.3f);
    EXPECT_EQ(Take(), HeardLines{});
}

TEST_F(ListenerTest, ASecondFingerTurnsADragIntoAZoom) {
    auto& listener = GestureEventListener::Get(box_.GetObject());
    listener.onBeginDrag = Note("begin");
    listener.onDrag = Note("drag");
    listener.onEndDrag = Note("end");
    float zoom = 0;
    listener.onZoom = [&](float amount) { zoom += amount; };
    Press(box_, {-50, 0}, 0);
    Move(box_, {-100, 0}, 0);
    EXPECT_EQ(Take(), (HeardLines{"begin", "drag"}));
    Press(box_, {100, 0}, 1);
    EXPECT_EQ(Take(), HeardLines{"end -"});
    EXPECT_TRUE(listener.IsZooming());
    Move(box_, {150, 0}, 1);
    EXPECT_NEAR(zoom, 100, 0.1f);
    EXPECT_EQ(Take(), HeardLines{});
    Lift(0);
    EXPECT_FALSE(listener.IsZooming());
    Move(box_, {180, 0}, 1);
    EXPECT_NEAR(zoom, 100, 0.1f);
    Lift(1);
}

TEST_F(ListenerTest, OnlyTheFingerThatBeganDrags) {
    auto& listener = DragEventListener::Get(box_.GetObject());
    listener.onBeginDrag = Note("begin");
    listener.onDrag = Note("drag");
    listener.onEndDrag = Note("end");
    Press(box_, {}, 0);
    Move(box_, {50, 0}, 0);
    Take();
    Press(box_, {}, 1);
    Move(box_, {0, 50}, 1);
    Lift(1);
    EXPECT_EQ(Take(), HeardLines{});
    Lift(0);
    EXPECT_EQ(Take(), HeardLines{"end"});
    DragEventListener::Remove(box_.GetObject());
    Drag(box_, {}, {100, 0});
    EXPECT_EQ(Take(), HeardLines{});
    DragEventListener::Get(box_.GetObject());
    Drag(box_, {}, {100, 0});
    EXPECT_FALSE(Take().empty());
}

TEST_F(ListenerTest, LosingFocusEndsEachGestureOnce) {
    auto& click = Click();
    click.onRelease = Note("release");
    click.onClick = Note("click");
    auto& drag = DragEventListener::Get(box_.GetObject());
    drag.onEndDrag = Note("end");
    TheEngine().SetFocus(true);
    Press(box_);
    Move(box_, {50, 0});
    TheEngine().SetFocus(false);
    Step();
    HeardLines lines = Take();
    std::sort(lines.begin(), lines.end());
    EXPECT_EQ(lines, (HeardLines{"end -", "release -"}));
    TheEngine().SetFocus(true);
    Lift();
    Step(3);
    EXPECT_EQ(Take(), HeardLines{});
}

TEST_F(ListenerTest, TheWheelScrollsOrZooms) {
    auto wheel = [this] {
        engine::Input::FeedMouse(test::PlaceOnScreen(box_));
        engine::Input::FeedWheel({0, 1});
        Step();
    };
    float zoom = 0, scroll = 0;
    ScrollEventListener::Get(box_.GetObject()).onScroll = [&](FPointerEventData& event) { scroll += event.ScrollDelta().y; };
    wheel();
    EXPECT_EQ(scroll, 1);
    GestureEventListener::Get(box_.GetObject()).onZoom = [&](float amount) { zoom += amount; };
    wheel();
    EXPECT_EQ(zoom, 2);
}

TEST_F(ListenerTest, WhileSomeAreLetThroughTheOthersAreSilent) {
    UWidget& other = MakeWidget(R"({ "rect": { "position": [0, 500] }, "components": { "URayBox": { "visibility": "Visible" } } })");
    Step();
    auto& listener = Click();
    listener.onClick = Note("click");
    listener.onPress = Note("press");
    ClickEventListener::Get(other.GetObject()).onClick = Note("other");
    listener.SetLocalValid(EEventFlags::Click);
    Tap(box_);
    Tap(other);
    EXPECT_EQ(Take(), HeardLines{"click"});
    box_.DestroySafely();
    Step();
    Tap(other);
    EXPECT_EQ(Take(), HeardLines{"other"});
}

TEST_F(ListenerTest, AHandlerKeepsItsRecordThroughOtherEvents) {
    auto& listener = Click();
    Vector2 before, after;
    listener.onClick = [&](FPointerEventData& event) {
        before = event.Position();
        engine::PointerEvent made;
        engine::EventSystem::Send(&box_.GetObject(), engine::EventKind::Press, made);
        after = event.Position();
    };
    listener.onPress = Note("press");
    Tap(box_, {10, 20});
    EXPECT_EQ(before, test::PlaceOnScreen(box_, {10, 20}));
    EXPECT_EQ(before, after);
}

TEST(EventData, WithoutARecordEverythingReadsAsNothing) {
    FPointerEventData data;
    data.SetData(nullptr);
    EXPECT_FALSE(data.isValid);
    EXPECT_EQ(data.Position(), Vector2());
    EXPECT_TRUE(data.UseDragThreshold());
    engine::EventData plain;
    data.SetData(&plain);
    EXPECT_FALSE(data.isValid);
    EXPECT_EQ(data.Data(), nullptr);
    data.Use();
    EXPECT_TRUE(plain.isUsed);
    engine::PointerEvent pointer;
    pointer.position = {3, 4};
    data.SetData(&pointer);
    EXPECT_EQ(data.Position(), Vector2(3, 4));
    data.isValid = false;
    EXPECT_EQ(data.Position(), Vector2());
}

}  // namespace
