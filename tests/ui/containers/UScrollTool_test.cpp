#include "ui/containers/UScrollTool.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>

#include "engine/canvas/EventSystem.h"
#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"
#include "ui/widgets/UScrollRect.h"

using namespace Lumora;

namespace {

/// A view of 1000 x 1000 that scrolls a content of any size, and a finger that moves frame by frame.
class ScrollingTest : public test::UiTest {
protected:
    void Open(const std::string& settings, Vector2 contentSize = {1000, 10000}, const std::string& beside = "") {
        host = &MakeWidget<UScrollRect>(fmt::format(R"({{ "rect": {{ "size": [1000, 1000] }}, "components": {{ "UScrollRect": {{
            "rawContent": {{ "inside": "Source" }}, "maskTool": {{ "maskType": "Rect" }}, "scrollTool": {{ {} }} }} }},
            "children": [ {{ "name": "Source", "rect": {{ "size": [{}, {}] }}, "components": {{ "UWidget": {{}} }} }} {} ] }})",
                                                    settings, contentSize.x, contentSize.y, beside));
        tool = &host->ScrollTool();
        Step(5);
    }
    Vector2 Place() const { return tool->Content()->AnchoredPosition().XY(); }
    /// Moves a finger at this speed, from the middle of the view, and lifts it while it still moves.
    void Swipe(Vector2 speed, float seconds, float frame = 1.0f / 60) {
        const Vector2 start = test::PlaceOnScreen(*host);
        Touch(engine::TouchPhase::Began, start);
        Step(1, frame);
        const int frames = engine::RoundToInt(seconds / frame);
        for (int i = 1; i <= frames; ++i) {
            finger = start + speed * (static_cast<float>(i) * frame);
            Touch(engine::TouchPhase::Moved, finger);
            Step(1, frame);
        }
        placeBefore = Place();
        Touch(engine::TouchPhase::Ended, finger);
        Step(1, frame);
    }

    UScrollRect* host = nullptr;
    UScrollTool* tool = nullptr;
    Vector2 finger, placeBefore;  ///< `placeBefore`: the content's place when the finger was lifted
};

constexpr const char* VERTICAL_LIST = R"("scrollType": "Vertical")";

TEST_F(ScrollingTest, AFlingCoastsAsFarAtAnyFrameRateAndGameSpeed) {
    struct Case {
        int rate;
        float gameSpeed;
    };
    Open(VERTICAL_LIST);
    for (auto [rate, gameSpeed] : {Case{60, 1}, Case{30, 1}, Case{120, 1}, Case{60, 0}, Case{60, 3}}) {
        engine::Time::SetScale(gameSpeed);
        const float frame = 1.0f / static_cast<float>(rate);
        tool->GoToPos({0, 3000}, true);
        Swipe({0, 1200}, 0.6f, frame);  // faster than `maxVelocity`, which limits a fling
        EXPECT_GT(Place().y, placeBefore.y + 900 * frame) << "it goes on in the frame of the lift";
        float seconds = frame;
        for (; tool->IsScrolling() && seconds < 5; seconds += frame) Step(1, frame);
        EXPECT_NEAR(Place().y - placeBefore.y, 486, 486 * 0.03) << rate;
        EXPECT_NEAR(seconds, 2.3, 0.1) << rate;
    }
}

TEST_F(ScrollingTest, TheContentKeepsPaceWithTheFinger) {
    Open(VERTICAL_LIST);
    tool->GoToPos({0, 3000}, true);
    Press(*host);
    float last = Place().y;
    bool hasBegun = false;
    for (int i = 1; i <= 20; ++i) {
        Move(*host, {0, 4.0f * static_cast<float>(i)});
        const float step = Place().y - last;
        last = Place().y;
        if (hasBegun) EXPECT_NEAR(step, 4, 0.01) << i;
        else EXPECT_LE(step, 4.01f) << "what the finger had moved before is never caught up";
        hasBegun = tool->IsDragging();
    }
    EXPECT_TRUE(hasBegun);
}

TEST_F(ScrollingTest, SentElsewhereUnderAFingerItGoesOnFromThere) {
    Open(VERTICAL_LIST);
    tool->GoToPos({0, 3000}, true);
    Press(*host);
    Move(*host, {0, 100});
    Move(*host, {0, 200});
    const float before = Place().y;
    tool->GoToPos({0, before + 2000}, true);  // as a list does when records are inserted in front
    Move(*host, {0, 300});
    EXPECT_NEAR(Place().y, before + 2100, 1);
    Run(1);
    tool->GoToPos({0, before}, true);
    Step();
    Lift();
    Run(1);
    EXPECT_NEAR(Place().y, before, 1) << "the finger rested";
}

TEST_F(ScrollingTest, FlungAgainstAnEdgeItComesBackWithoutSwinging) {
    Open(VERTICAL_LIST);
    for (float wayLeft : {0.5f, 4.0f, 8.0f, 12.0f, 16.0f}) {
        tool->GoToPos({0, 3000}, true);
        Swipe({0, -1200}, 0.5f);
        tool->SetContentAnchoredPosition({0, wayLeft});
        float furthest = 0, outside = 0;
        for (int i = 0; i < 240; ++i) {
            const float before = Place().y;
            Step();
            furthest = std::min(furthest, Place().y);
            if (before < 0) {
                outside += 1.0f / 60;
                EXPECT_LE(Place().y, 0) << "past the edge";
                EXPECT_LT(std::abs(Place().y - before), 18) << "a jump";
            }
        }
        EXPECT_LE(furthest, -17);
        EXPECT_GE(furthest, -32);
        EXPECT_LT(outside, 0.4f);
        EXPECT_EQ(Place().y, 0);
        EXPECT_FALSE(tool->IsScrolling());
    }
}

TEST_F(ScrollingTest, PulledPastAnEdgeItResistsAndSpringsBack) {
    Open(R"("scrollType": "Vertical", "inertia": false)", {1000, 1500});
    const Vector2 start = test::PlaceOnScreen(*host, {0, 490});
    Touch(engine::TouchPhase::Began, start);
    Step();
    for (float way : {50.0f, 1050.0f}) {  // the drag begins with the first move
        Touch(engine::TouchPhase::Moved, start - Vector2(0, way));
        Step();
    }
    EXPECT_NEAR(Place().y, -355, 1);
    Step(60);
    EXPECT_NEAR(Place().y, -355, 1) << "held";
    Touch(engine::TouchPhase::Ended, start - Vector2(0, 1050));
    for (int i = 0; i < 60 * 0.45f; ++i) Step();
    EXPECT_EQ(Place().y, 0);
}

TEST_F(ScrollingTest, TheEndComesOnceAndNotUnderAFinger) {
    Open(VERTICAL_LIST);
    int ends = 0, moves = 0;
    tool->onScrollEnd.AddListener([&] { ++ends; });
    tool->onValueChanged.AddListener([&](Vector2) { ++moves; });
    Press(*host);
    for (int i = 1; i <= 10; ++i) Move(*host, {0, 10.0f * static_cast<float>(i)});
    Run(1);
    EXPECT_EQ(ends, 0);
    EXPECT_GT(moves, 5);
    Lift();
    Run(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(ScrollingTest, AnIdleToolSleepsButWakesAtOnce) {
    Open(VERTICAL_LIST);
    Run(1);
    int moves = 0;
    tool->onValueChanged.AddListener([&](Vector2) { ++moves; });
    std::vector<int> frames;
    for (int frame = 0; frame < 12; ++frame) {
        const int before = moves;
        tool->Content()->SetAnchoredPosition({0, 100 + static_cast<float>(frame), 0});  // moved by something else than the tool
        Step();
        if (moves > before) frames.push_back(frame);
        if (frame < 4) continue;
        EXPECT_GT(moves, before) << "awake";
    }
    EXPECT_LE(frames.front(), 3);
    Run(1);
    moves = 0;
    engine::Input::FeedMouse(test::PlaceOnScreen(*host));
    engine::Input::FeedWheel({0, -1});
    Step();
    EXPECT_EQ(moves, 1) << "a wheel step counts in the next frame";

    host->SetActive(false);
    host->SetActive(true);
    tool->Content()->SetAnchoredPosition({0, -100, 0});
    Run(0.6f);
    EXPECT_EQ(Place().y, 0) << "awake, although it was switched off while it moved";
}

TEST_F(ScrollingTest, ShortContentHasAPlaceToo) {
    Open(R"("scrollType": "Both")", {300, 400});
    EXPECT_EQ(host->NormalizedScrollPosition(), Vector2(0, 1));
    EXPECT_EQ(host->GetViewRange(), engine::Vector4(0, 0, 1000, 1000));
    EXPECT_FALSE(host->NeedScrollable());
    Swipe({500, -500}, 0.3f);
    Run(1);
    EXPECT_EQ(Place(), Vector2());
}

TEST_F(ScrollingTest, ClampedContentNeverLeavesItsEdges) {
    Open(R"("scrollType": "Vertical", "movementType": "Clamped")", {1000, 1500});
    float lowest = 0, highest = 0;
    tool->onValueChanged.AddListener([&](Vector2) { lowest = std::min(lowest, Place().y), highest = std::max(highest, Place().y); });
    Swipe({0, 1000}, 0.7f);
    Run(1);
    EXPECT_NEAR(Place().y, 500, 1e-3);
    EXPECT_FALSE(tool->IsScrolling()) << "the fling ends at the edge";
    Swipe({0, -1000}, 0.7f);
    engine::Input::FeedMouse(test::PlaceOnScreen(*host));
    engine::Input::FeedWheel({0, 5});
    Run(1);
    EXPECT_EQ(Place().y, 0);
    EXPECT_EQ(lowest, 0);
    EXPECT_NEAR(highest, 500, 1e-3);
    EXPECT_FALSE(tool->IsScrolling());
}

TEST_F(ScrollingTest, QuickStepsOfTheWheelGoAsFarAsSlowOnes) {
    Open(VERTICAL_LIST);
    engine::Input::FeedMouse(test::PlaceOnScreen(*host));
    auto turn = [&](float pause) {
        const float from = Place().y;
        for (int i = 0; i < 5; ++i) {
            engine::Input::FeedWheel({0, -1});
            Run(pause);
        }
        Run(3);
        return Place().y - from;
    };
    const float slow = turn(2);
    EXPECT_GT(slow, 0);
    EXPECT_GE(turn(0.05f), slow);

    tool->GoToPos({0, 6000}, false);
    Step(5);
    const float before = Place().y;
    engine::Input::FeedWheel({0, -1});
    Run(3);
    EXPECT_NEAR(Place().y, before + slow / 5, 1) << "the speed of a glide isn't added to the wheel's";
}

TEST_F(ScrollingTest, ATouchStopsAFlingAndTapsOnlyWhatHasAlmostCome) {
    Open(VERTICAL_LIST);
    auto& button = MakeWidget<UButton>(R"({ "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "UButton": {} },
        "children": [ { "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })",
                                       &tool->Content()->GetObject());
    int clicks = 0;
    button.onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    Swipe({0, 1000}, 0.3f);
    Step(5);
    const float before = Place().y;
    Press(*host);
    EXPECT_EQ(Place().y, before);
    Lift();
    Run(0.5f);
    EXPECT_EQ(Place().y, before);
    EXPECT_EQ(clicks, 0) << "nobody aims at what rushes past";
    Swipe({0, 1000}, 0.3f);
    Run(1.5f);
    EXPECT_TRUE(tool->HasVelocity());
    Press(*host);
    Lift();
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollingTest, NothingJumpsPastItsGoalInALongFrame) {
    Open(VERTICAL_LIST);
    tool->GoToPos({0, 2000}, false);
    for (int i = 0; i < 10; ++i) {
        Step(1, 0.1f);
        EXPECT_LE(Place().y, 2000);
        Step(1, 0);  // a frame of 0 seconds, as when a test takes a picture
    }
    EXPECT_EQ(Place().y, 2000);
    EXPECT_FALSE(tool->IsScrolling());
}

TEST_F(ScrollingTest, ASwipeTurnsOnePage) {
    struct Case {
        const char* name;
        float speed, seconds;
        int page;
    };
    for (const char* axis : {"Horizontal", "Vertical"}) {
        const bool isSideways = std::string_view(axis) == "Horizontal";
        Open(fmt::format(R"("scrollType": "{}", "enabledPagination": true)", axis), isSideways ? Vector2(10000, 1000) : Vector2(1000, 10000));
        EXPECT_EQ(tool->PageMax(), 10);
        for (float gameSpeed : {1.0f, 0.0f}) {
            engine::Time::SetScale(gameSpeed);
            for (const Case& test : {Case{"short", 620, 0.2f, 5}, Case{"far", 620, 1.4f, 5}, Case{"back", -620, 0.2f, 3}, Case{"slow", 400, 0.5f, 4},
                                     Case{"slow, but more than half a page", 400, 1.5f, 5}}) {
                tool->GoToPage(4, true);
                Swipe(isSideways ? Vector2(-test.speed, 0) : Vector2(0, test.speed), test.seconds);
                Run(1.5f);
                EXPECT_EQ(tool->PageIndex(), test.page) << axis << " " << test.name;
                EXPECT_EQ(isSideways ? -Place().x : Place().y, static_cast<float>(test.page) * 1000) << test.name;
            }
        }
        // The second swipe comes while the first page still glides.
        tool->GoToPage(4, true);
        for (int i = 0; i < 2; ++i) Swipe(isSideways ? Vector2(-1000, 0) : Vector2(0, 1000), 0.1f);
        Run(1.5f);
        EXPECT_EQ(tool->PageIndex(), 6);
        host->DestroySafely();
    }
}

TEST_F(ScrollingTest, WhereAxesCrossARowMovesFirstAndThenTheView) {
    Open(VERTICAL_LIST);
    auto& row = MakeWidget<UScrollRect>(
        R"({ "rect": { "anchorMin": [0, 1], "anchorMax": [1, 1], "pivot": [0, 1], "size": [0, 1000] }, "components": { "UScrollRect": {
        "rawContent": { "inside": "Source" }, "maskTool": { "maskType": "Rect" }, "scrollTool": { "scrollType": "Horizontal", "dragBubble": true } } },
        "children": [ { "name": "Source", "rect": { "size": [5000, 1000] }, "components": { "UButton": {} }, "children": [
            { "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } } ] } ] })",
        &tool->Content()->GetObject());
    int clicks = 0;
    static_cast<UButton*>(row.Content())->onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    Step(5);
    Swipe({-1000, 0}, 0.3f);
    Run(3);
    const float rowPlace = row.Content()->AnchoredPosition().x;
    EXPECT_LT(rowPlace, -500);
    EXPECT_EQ(Place().y, 0);
    Swipe({0, 1000}, 0.3f);
    Run(3);
    EXPECT_GT(Place().y, 500);
    EXPECT_EQ(row.Content()->AnchoredPosition().x, rowPlace);
    EXPECT_EQ(clicks, 0);

    tool->GoToPos({}, true);
    Press(*host);
    for (float y : {-100.0f, -200.0f}) Move(*host, {0, y});
    EXPECT_LT(Place().y, 0);
    row.SetActive(false);
    Lift();
    Run(2);
    EXPECT_EQ(Place().y, 0) << "the view springs back, though the row that has passed on the drag is gone";
}

TEST_F(ScrollingTest, ABarShowsThePlaceAndNeverSendsTheContentBack) {
    auto bar = engine::ParseTemplate(
        R"({ "rect": { "size": [20, 300] }, "components": { "UScrollbar": { "direction": "Vertical", "visibility": "Visible" } }, "children": [
        { "name": "Handle", "rect": {}, "components": { "UWidget": {} } } ] })",
        "bar");
    Config().scrollbar = FWidgetTemplate(bar->Prototype()->Get<UWidget>());
    Open(R"("scrollType": "Vertical", "vSpacing": 4)");
    UScrollbar& shown = *tool->Verticalbar();
    EXPECT_EQ(host->View().GetRect().width, 976);
    EXPECT_EQ(shown.RectSize(), Vector2(20, 1000));
    EXPECT_EQ(shown.RenderOpacity(), 1);
    EXPECT_NEAR(shown.Size(), 0.1f, 1e-4f);
    EXPECT_EQ(shown.Value(), 1);

    Swipe({0, -600}, 0.5f);  // past the edge
    EXPECT_LT(Place().y, -50);
    EXPECT_LT(shown.Size(), 0.095f);
    Run(1);
    shown.SetValue(0.5f);
    EXPECT_NEAR(Place().y, 4500, 0.1);

    tool->Content()->SetSizeDelta({0, 1000.005f});
    host->SetLayoutDirty();
    Step(8);
    EXPECT_EQ(shown.RenderOpacity(), 0) << "nothing to scroll";
    EndEngine();
}

TEST_F(ScrollingTest, AFloatingBarFadesInWhileItScrolls) {
    auto bar = engine::ParseTemplate(R"({ "rect": { "size": [20, 300] }, "components": { "UScrollbar": { "direction": "Vertical" } } })", "bar");
    Config().scrollbar = FWidgetTemplate(bar->Prototype()->Get<UWidget>());
    Open(R"("scrollType": "Vertical", "vVisibility": "Float")");
    EXPECT_EQ(host->View().GetRect().width, 1000);
    Run(0.5f);
    EXPECT_EQ(tool->Verticalbar()->RenderOpacity(), 0);
    Press(*host);
    for (int i = 1; i <= 3; ++i) Move(*host, {0, 20.0f * static_cast<float>(i)});
    Run(0.5f);
    EXPECT_EQ(tool->Verticalbar()->RenderOpacity(), 1) << "a finger rests on it";
    Lift();
    Run(1.5f);
    EXPECT_EQ(tool->Verticalbar()->RenderOpacity(), 0);
    EndEngine();
}

/// A page indicator that reports each change.
class Dots final : public UWidget, public IPagination {
public:
    int Current() const override { return current; }
    void SetCurrent(int page) override {
        if (current == page) return;
        current = page;
        onPageChanged.Invoke(page);
    }
    void SetTotalSize(int newCount) override { count = newCount; }
    FAction<int>& PageChanged() override { return onPageChanged; }

    FAction<int> onPageChanged;
    int current = 0, count = 0;
    FIELDS_AND(UWidget, current)
};
REGISTER_COMPONENT(Dots)

TEST_F(ScrollingTest, AnIndicatorFollowsThePagesAndTurnsThem) {
    Open(R"("scrollType": "Vertical", "enabledPagination": true, "pagination": "Dots:Dots")", {1000, 10000},
         R"(, { "name": "Dots", "rect": {}, "components": { "Dots": { "current": 2 } } })");
    Dots& dots = *host->GetObject().FindChild("Dots")->Get<Dots>();
    EXPECT_EQ(Place().y, 2000) << "it begins where the indicator stands";
    EXPECT_EQ(dots.count, 10);
    dots.SetCurrent(5);  // as a tap on a dot does
    Step(2);
    EXPECT_EQ(dots.current, 5) << "not sent back on the way";
    Run(1);
    EXPECT_EQ(Place().y, 5000);
    Swipe({0, 1000}, 0.2f);
    Run(1);
    EXPECT_EQ(dots.current, 6);
    EXPECT_EQ(tool->PageIndex(), 6);
    host->SetActive(false);
    dots.SetCurrent(1);
    EXPECT_EQ(Place().y, 6000);
    host->SetActive(true);
    EXPECT_EQ(Place().y, 1000);
    Run(1);
    host->Content()->SetSizeY(4000);
    CanvasUpdateMgr::ForceRebuildLayoutImmediate(host);
    tool->GoToPage(1);
    Run(1);
    EXPECT_EQ(dots.count, 4) << "it has been on that page already";
    tool->scrollDisabled = true;
    tool->GoToPos({0, 3000}, true);
    Step(2);
    EXPECT_EQ(dots.current, 3) << "a jump turns pages, too";
}

TEST_F(ScrollingTest, PagesAreToldBeforeTheMoveAndTiesGoToTheEvenOne) {
    Open(R"("scrollType": "Vertical", "enabledPagination": true)");
    std::string told;
    tool->onPageChanged.AddListener([&](int page) { told += fmt::format("page {} at {}, ", page, Place().y); });
    tool->onValueChanged.AddListener([&](Vector2) { told += fmt::format("move to {}", Place().y); });
    host->GoToPage(-1, true);
    EXPECT_EQ(told, "page 9 at 0, move to 9000");
    for (auto [place, page] : {std::pair{2500.0f, 2}, std::pair{3500.0f, 4}}) {
        tool->SetContentAnchoredPosition({0, place});
        EXPECT_EQ(tool->GetNearestPageIndex(EAxis::Vertical), page);
    }
}

TEST_F(ScrollingTest, WhoIsToldOfAPageMayDestroyTheView) {
    Open(R"("scrollType": "Vertical", "enabledPagination": true)");
    const engine::Ref<UScrollRect> there = host;
    tool->onPageChanged.AddListener([this](int) { host->DestroySafely(); });
    host->GoToPage(1, false);
    Run(1);
    EXPECT_FALSE(there);
}

TEST_F(ScrollingTest, WhatABarAsksForIsToldInTheSameFrame) {
    Open(VERTICAL_LIST);
    int told = 0;
    tool->onValueChanged.AddListener(engine::Callback<Vector2>([&](Vector2) { ++told; }));
    for (float place : {0.5f, 0.2f, 0.9f}) {
        Run(0.2f);  // at rest the tool updates less often
        told = 0;
        tool->SetVerticalNormalizedPosition(place);
        Step();
        EXPECT_EQ(told, 1) << place;
    }
}

}  // namespace
