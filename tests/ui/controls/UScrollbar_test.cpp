#include "ui/controls/UScrollbar.h"

#include "engine/canvas/EventSystem.h"
#include "support/ui/UiTest.h"
#include "ui/controls/U2DSlider.h"

using namespace Lumora;

namespace {

class ScrollbarTest : public test::UiTest {
protected:
    template <class T = UScrollbar>
    T& MakeBar(const std::string& kind, const std::string& fields, const std::string& size) {
        auto& made = MakeWidget<T>(R"({ "rect": { "size": [)" + size + R"(] }, "components": { ")" + kind + R"(": { "visibility": "Visible")" +
                                   fields + R"( } }, "children": [
            { "name": "Track", "rect": { "anchorMin": [0, 0], "anchorMax": [1, 1], "size": [0, 0] }, "components": { "URayBox": { "visibility": "Visible" } } },
            { "name": "Handle", "rect": { "size": [0, 0] }, "components": { "UWidget": {} } } ] })");
        Step();
        return made;
    }
    static std::pair<float, float> Span(const UWidget& handle) {
        return {handle.GetRectTransform()->AnchorMin().x, handle.GetRectTransform()->AnchorMax().x};
    }
};

TEST_F(ScrollbarTest, ALongListsHandleStaysLargeEnoughAndUnderTheFinger) {
    UScrollbar& bar = MakeBar("UScrollbar", R"(, "size": 0.01)", "400, 40");
    bar.SetValue(1);
    EXPECT_NEAR(Span(*bar.Handle()).first, 0.975f, 1e-5f);
    std::vector<float> told;
    bar.onValueChanged.AddListener([&](float value) { told.push_back(value); });
    Press(bar, {192, 0});  // 3 units left of the handle's middle
    Move(bar, {191, 0});
    EXPECT_NEAR(bar.Value(), 1 - 1 / 390.0f, 1e-3f) << "it follows from where it was";
    Move(bar, {-230, 0});
    EXPECT_EQ(bar.Value(), 0);
    Lift();
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(ScrollbarTest, TheTrackTurnsPagesUntilTheHandleIsThere) {
    UScrollbar& bar = MakeBar("UScrollbar", R"(, "size": 0.25)", "400, 40");
    Press(bar, {120, 0});
    EXPECT_EQ(bar.Value(), 0.5f) << "one page with the press, one at the end of its frame";
    Step(3);
    EXPECT_EQ(bar.Value(), 0.75f);
    Lift();
    bar.SetFlip(true);
    Press(bar, {190, 0});
    Step(5);
    EXPECT_EQ(bar.Value(), 0);
}

TEST_F(ScrollbarTest, ABarThatIsDraggedAsAWholeKeepsItsValue) {
    UScrollbar& bar = MakeBar("UScrollbar", R"(, "value": 0.5, "draggable": true, "useParentBounds": false)", "400, 40");
    Drag(bar, {0, 0}, {0, 300});
    EXPECT_NEAR(bar.AnchoredPosition().y, 300, 1);
    EXPECT_EQ(bar.Value(), 0.5f);
    Press(bar, {190, 0});
    Step(5);
    EXPECT_EQ(bar.Value(), 1) << "its track turns pages like any other";
}

TEST_F(ScrollbarTest, KeysAlongTheBarMoveItAndKeysAcrossLeadOn) {
    UScrollbar& bar = MakeBar("UScrollbar", R"(, "value": 0.3, "navigation": { "mode": "Automatic" })", "400, 40");
    UScrollbar& above = MakeBar("UScrollbar", R"(, "navigation": { "mode": "Automatic" })", "400, 40");
    above.SetAnchoredPosition({100, 200});
    auto& events = engine::EventSystem::Get();
    bar.Focus();
    events.Move(engine::MoveDirection::Left);
    EXPECT_NEAR(bar.Value(), 0.2f, 1e-5f);
    bar.SetFlip(true);
    events.Move(engine::MoveDirection::Left);
    EXPECT_NEAR(bar.Value(), 0.3f, 1e-5f);
    events.Move(engine::MoveDirection::Up);
    EXPECT_EQ(events.Selected(), &above.GetObject());
}

TEST_F(ScrollbarTest, ABarThatTurnsTakesItsHandleAlong) {
    UScrollbar& bar = MakeBar("UScrollbar", "", "400, 40");
    bar.SetDirection(EAxis::Vertical);
    EXPECT_EQ(bar.RectSize(), Vector2(40, 400));
    bar.SetSize({40, 50});
    EXPECT_NEAR(bar.Handle()->GetRectTransform()->AnchorMax().y, 0.2f, 1e-5f) << "twice the border of 5";
    bar.SetDirection(EAxis::Horizontal);
    EXPECT_EQ(bar.RectSize(), Vector2(50, 40));
}

TEST_F(ScrollbarTest, AnAreaHasTwoValues) {
    U2DSlider& area = MakeBar<U2DSlider>("U2DSlider", "", "200, 100");
    int told = 0;
    area.onValueChanged.AddListener([&](float, float) { ++told; });
    Press(area, {});
    EXPECT_NEAR(area.Value(), 0.5f, 1e-3f);
    EXPECT_NEAR(area.ValueY(), 0.5f, 1e-3f);
    EXPECT_NEAR(area.Handle()->AnchoredPosition().x, 100, 0.5f);
    EXPECT_EQ(told, 2);
    Move(area, {500, 0});
    EXPECT_EQ(area.Value(), 1);
    EXPECT_EQ(told, 3);
}

}  // namespace
