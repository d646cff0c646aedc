#include "engine/canvas/EventSystem.h"
#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UCountDown.h"
#include "ui/controls/UHealthbar.h"
#include "ui/controls/UProgress.h"
#include "ui/controls/USlider.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/EventListeners.h"

using namespace Lumora;

namespace {

class BarsTest : public test::UiTest {
protected:
    template <class T>
    T& MakeBar(const std::string& kind, const std::string& fields, const std::string& size = "200, 20") {
        auto& made = MakeWidget<T>(R"({ "rect": { "size": [)" + size + R"(] }, "components": { ")" + kind + R"(": { "visibility": "Visible")" +
                                   fields + R"( } }, "children": [
            { "name": "Track", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } },
            { "name": "Title", "rect": {}, "components": { "UText": {} } },
            { "name": "Fill", "rect": { "size": [0, 0] }, "components": { "UImage": {} } }, { "name": "Hp", "rect": { "size": [0, 0] }, "components": { "UImage": {} } },
            { "name": "Sp", "rect": { "size": [0, 0] }, "components": { "UImage": {} } }, { "name": "Shield", "rect": { "size": [0, 0] }, "components": { "UImage": {} } },
            { "name": "Fx", "rect": { "size": [0, 0] }, "components": { "UImage": {} } },
            { "name": "Handle", "rect": { "size": [10, 10] }, "components": { "UWidget": {} } } ] })");
        Step();
        return made;
    }
    static Vector2 SpanOf(const UWidget& bar, const char* part) {
        const engine::RectTransform& rect = *bar.GetChildWithPath(part)->GetRectTransform();
        return {rect.AnchorMin().x, rect.AnchorMax().x};
    }
};

TEST_F(BarsTest, ABarIsNeverEmpty) {
    auto& bar = MakeBar<UProgress>("UProgress", "");
    EXPECT_EQ(SpanOf(bar, "Fill"), Vector2(0, 0.05f));
    EXPECT_EQ(SpanOf(bar, "Handle"), Vector2(0.025f, 0.025f));
    bar.SetSizeX(100);
    EXPECT_EQ(SpanOf(bar, "Fill"), Vector2(0, 0.1f)) << "of a new size, too";
    bar.SetFlip(true);
    bar.SetValue(0.3f);
    EXPECT_EQ(SpanOf(bar, "Fill"), Vector2(0.7f, 1));
    bar.SetMaxValue(0.2f);
    EXPECT_EQ(bar.Value(), 0.2f);
    EXPECT_EQ(bar.PercentageValue(), 100);
}

TEST_F(BarsTest, ABarGlidesAndEndsWhereItShouldWhenItIsSwitchedOff) {
    auto& bar = MakeBar<UProgress>("UProgress", R"(, "maxValue": 200)");
    bar.ProgressToValue(100, {0.2f, 0, engine::Ease::Linear});
    Run(0.1f);
    EXPECT_NEAR(bar.Value(), 50, 5);
    bar.SetActive(false);
    Step();
    EXPECT_EQ(bar.Value(), 100);
}

TEST_F(BarsTest, ABrokenFormatShowsThePlainValueAndEndsTheBuild) {
    auto& bar = MakeBar<UProgress>("UProgress", "");
    auto& text = MakeWidget<UText>(R"({ "rect": {}, "components": { "UText": {} } })");
    bar.valueText = &text;
    bar.formatText.text = "{0:0} of {1:Q}";
    ExpectLog("is invalid");
    bar.SetValue(0.25f);
    bar.SetValue(0.5f);
    EXPECT_EQ(text.Text(), "0.5");
    std::string mistakes;
    bar.FindMistakes([&](const std::string& field, const std::string&) { mistakes += field; });
    EXPECT_EQ(mistakes, "formatText");
}

TEST_F(BarsTest, TheTrailFollowsFurtherHits) {
    auto& bar = MakeBar<UHealthbar>("UHealthbar", R"(, "hp": 60, "duration": 0.2, "ease": "Linear")");
    bar.ProgressHp(40);
    EXPECT_EQ(bar.Hp(), 40);
    EXPECT_EQ(bar.Fx(), 60);
    Run(0.1f);
    EXPECT_NEAR(bar.Fx(), 50, 3);
    bar.ProgressHp(20);
    EXPECT_EQ(bar.Fx(), 40) << "from the total of that moment";
    Run(0.3f);
    EXPECT_EQ(bar.Fx(), 20);
    bar.ProgressHp(80);
    bar.ProgressHp(20);
    Run(0.3f);
    EXPECT_EQ(bar.Hp(), 20) << "healed and hit in the same moment";
}

TEST_F(BarsTest, NoTrailStaysBehind) {
    auto& bar = MakeBar<UHealthbar>("UHealthbar", R"(, "hp": 60, "borderSize": 0)");
    bar.SetActive(false);
    bar.ProgressHp(40);
    bar.SetActive(true);
    EXPECT_EQ(bar.Fx(), 40) << "hit while it was off";
    bar.SetMaxHp(200);
    EXPECT_EQ(SpanOf(bar, "Fx"), SpanOf(bar, "Hp")) << "the same share of a longer bar";
    bar.SetHp(20);
    EXPECT_EQ(SpanOf(bar, "Fx").y, 0) << "a loss without a trail doesn't uncover the last one";
}

TEST_F(BarsTest, LayersShareABarAndBossesHaveSeveral) {
    auto& bar = MakeBar<UHealthbar>("UHealthbar", R"(, "borderSize": 0)");
    bar.ResetValue(60, 100, 1, 30, 30, 0);
    EXPECT_EQ(SpanOf(bar, "Hp").y, 0.5f);
    EXPECT_EQ(SpanOf(bar, "Sp").y, 0.75f);
    EXPECT_EQ(SpanOf(bar, "Shield").y, 1);
    bar.ResetValue(250, 300, 3, 0, 0, 0);
    EXPECT_EQ(SpanOf(bar, "Hp").y, 0.5f);
    bar.SetHp(200);
    EXPECT_EQ(SpanOf(bar, "Hp").y, 1) << "the second bar is full, the third not yet begun";
    bar.SetFx(200.5f);
    EXPECT_EQ(SpanOf(bar, "Fx").y, 1) << "and its trail doesn't stick out";
}

TEST_F(BarsTest, SlidersGoInStepsAndNodesCatchThem) {
    auto& slider = MakeBar<USlider>("USlider", R"(, "maxValue": 10, "stepSize": 2)");
    for (auto [value, step] : {std::pair{3.0f, 4.0f}, {5, 4}, {7, 8}, {11, 10}}) {
        slider.SetValue(value);
        EXPECT_EQ(slider.Value(), step) << value;
    }
    auto& text = MakeWidget<UText>(R"({ "rect": {}, "components": { "UText": {} } })");
    slider.valueText = &text;
    slider.SetValueWithParams(0.45f, 0, 1, 0.05f, false);
    EXPECT_EQ(text.Text(), "0.45");
    slider.SetValueWithParams(0.3f, -1, 1, 0.1f, false);
    EXPECT_EQ(text.Text(), "0.3");
    slider.SetValueWithParams(0, 0, 1, 0, false);
    slider.useNodes = true;
    slider.nodeList = {{nullptr, 0.5f, {0.05f, 0.1f}}};
    for (auto [value, caught] : {std::pair{0.46f, 0.5f}, {0.59f, 0.5f}, {0.61f, 0.61f}}) {
        slider.SetValue(value);
        EXPECT_EQ(slider.Value(), caught) << value;
    }
}

TEST_F(BarsTest, AMarkIsLitOnceTheValueIsThere) {
    auto& mark = MakeWidget<UComponent>(
        R"({ "rect": {}, "components": { "UComponent": { "controllerList": [ { "controllerName": "active", "pages": ["disabled", "enabled"] } ] } } })");
    auto& slider = MakeBar<USlider>("USlider", R"(, "minValue": 1, "maxValue": 5, "useNodes": true, "normalizeNode": true)");
    slider.nodeList = {{&mark, 0.4f, {0.05f, 0.05f}}};
    slider.SetValue(2.65f);
    EXPECT_EQ(mark.CurrentPage("active"), 1) << "the value has snapped to it";
    slider.SetMaxValue(50);
    EXPECT_EQ(mark.CurrentPage("active"), 0) << "it lies farther up in the longer range";

    slider.nodeList = {{&mark, 0.5f, {-0.05f, 0.05f}}};
    slider.nodeMode = ENodeMode::OnlyOne;
    slider.SetValueWithParams(0, 0, 1, 0, false);
    for (auto [value, isLit] : {std::pair{0.44f, 0}, {0.45f, 1}, {0.55f, 1}, {0.56f, 0}}) {
        slider.SetValue(value);
        EXPECT_EQ(mark.CurrentPage("active"), isLit) << value;
    }
}

TEST_F(BarsTest, AHandleHeldBesideItsMiddleStays) {
    auto& slider = MakeBar<USlider>("USlider", R"(, "value": 0.3, "flip": true)");
    Press(slider, {43, 0});
    EXPECT_EQ(slider.Value(), 0.3f);
    Move(slider, {-7, 0});
    EXPECT_NEAR(slider.Value(), 0.55f, 1e-3f);
    Lift();
    Press(slider, {-80, 0});
    EXPECT_NEAR(slider.Value(), 0.9f, 1e-3f) << "beside the handle it comes at once";
}

TEST_F(BarsTest, ATipLiesAboveItsPanel) {
    auto& panel = MakeWidget(R"({ "rect": {}, "components": { "UWidget": {}, "Canvas": { "overridesSorting": true, "order": 300 } }, "children": [
        { "name": "Inner", "rect": {}, "components": { "Canvas": {} } } ] })");
    auto& slider = MakeBar<USlider>("USlider", "");
    slider.GetObject().SetParent(panel.GetObject().FindChild("Inner"));
    slider.handleTip = &MakeWidget<UComponent>(R"({ "rect": {}, "components": { "UComponent": {} } })", &slider.GetObject());
    FPointerEventData press;
    ClickEventListener::Get(slider.GetObject()).onPress(press);
    EXPECT_EQ(slider.handleTip->SortingOrder(), 301) << "the canvas right around it has no order of its own";
}

TEST_F(BarsTest, OutsideItsArcARingGoesToTheNearerEnd) {
    auto& ring = MakeBar<USlider>("USlider", R"(, "slideMode": "Circle", "startAngle": 90, "endAngle": -90)", "200, 200");
    Press(ring, {80, 0});
    EXPECT_NEAR(ring.Value(), 0.5f, 1e-3f);
    Move(ring, {-80, 1});
    EXPECT_EQ(ring.Value(), 0);
    Move(ring, {-40, -60});
    EXPECT_EQ(ring.Value(), 1);
}

TEST_F(BarsTest, ACountdownSeesLongFrames) {
    auto& timer = MakeBar<UCountDown>("UCountDown", R"(, "second": 3, "callbackEvents": [])");
    int finished = 0;
    timer.onFinished.AddListener([&] { ++finished; });
    timer.Play(5);
    Step(1, 2);
    EXPECT_NEAR(timer.CurrentSecond(), 3, 1e-3);
    Step(1, 4);
    Step(3);
    EXPECT_EQ(timer.CurrentSecond(), 0);
    EXPECT_EQ(finished, 1);
}

TEST_F(BarsTest, AfterALongSleepACountdownDoesNotTickEachSecondOfIt) {
    for (bool isUp : {false, true}) {
        auto& timer = MakeBar<UCountDown>("UCountDown", isUp ? R"(, "positiveTiming": true)" : "");
        int ticks = 0;
        timer.onGetBaseText = [&](int, int, int, int, int) { return std::to_string(++ticks); };
        timer.Play(10000);
        Step(1, 3600);
        Run(0.5f);
        EXPECT_LT(ticks, 8);
        Run(5);
        EXPECT_GE(ticks, 8) << "it goes on";
        timer.Stop();
    }
}

TEST_F(BarsTest, WhatCountsAsShortIsFixedWhenACountdownStarts) {
    auto& timer = MakeBar<UCountDown>("UCountDown", R"(, "second": 3)");
    const auto isShort = [&] { return timer.Title()->GetColor() == timer.accentColor; };
    timer.Play(5);
    Run(1.5f);
    EXPECT_FALSE(isShort());
    timer.SetSecond(0);
    Run(1);
    EXPECT_TRUE(isShort());
    timer.Play(2);
    Run(1.5f);
    EXPECT_FALSE(isShort()) << "the next count takes the new setting";
}

TEST_F(BarsTest, ACountdownGoesOnWhileTheGameHangs) {
    auto& timer = MakeBar<UCountDown>("UCountDown", "");
    engine::Clock::Reset();  // takes the machine's clock: a long frame counts as a short one there, but a countdown reads the real time
    timer.Play(5);
    TheEngine().RunFrame();
    engine::Clock::SleepUntil(engine::Clock::MachineSeconds() + 0.5);
    TheEngine().RunFrame();
    EXPECT_LT(timer.CurrentSecond(), 4.55);
}

}  // namespace
