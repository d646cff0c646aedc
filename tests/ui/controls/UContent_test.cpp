#include "ui/controls/UContent.h"

#include "engine/canvas/EventSystem.h"
#include "engine/system/Input.h"
#include "support/ui/UiTest.h"
#include "ui/controls/UButton.h"

using namespace Lumora;
using engine::EventSystem;

namespace {

const std::string PAGES = R"("controllerList": [ { "controllerName": "button", "pages": ["normal", "pressed", "highlight", "focus", "disabled"] } ])";

class ContentTest : public test::UiTest {
protected:
    /// Makes a button that can be touched, at `place`.
    UButton& MakeButton(const std::string& fields = "", Vector2 place = {}) {
        std::string position = std::to_string(place.x) + ", " + std::to_string(place.y);
        auto& made = MakeWidget<UButton>(
            R"({ "rect": { "size": [200, 100], "position": [)" + position + R"(] }, "components": { "UButton": { "visibility": "Visible", )" + PAGES +
            fields +
            R"( } }, "children": [ { "name": "Box", "rect": { "size": [200, 100] }, "components": { "URayBox": { "visibility": "Visible" } } } ] })");
        Step();
        return made;
    }
    static std::string Page(const UComponent& button) { return button.GetController("button")->CurrentPage().pageNameText.Text(); }
};

TEST_F(ContentTest, AControlMayBeSwitchedOffUnderTheFinger) {
    UButton& button = MakeButton(R"(, "pressScaleValue": 0.9)");
    int invalid = 0, valid = 0;
    button.onInvalidClick.AddListener([&](UContent*, FPointerEventData&) { ++invalid; });
    button.onClick.AddListener([&](UContent*, FPointerEventData&) { ++valid; });

    Press(button);
    EXPECT_EQ(Page(button), "pressed") << "in the same frame";
    Run(0.3f);
    EXPECT_NEAR(button.GetTransform().LocalScale().x, 0.9f, 1e-4f);
    button.SetInteractable(false);
    EXPECT_EQ(Page(button), "disabled");
    EXPECT_EQ(button.GetTransform().LocalScale().x, 1);
    button.SetInteractable(true);
    EXPECT_EQ(Page(button), "pressed");
    button.SetInteractable(false);
    Lift();
    EXPECT_EQ(invalid, 1);
    EXPECT_EQ(valid, 0);
}

TEST_F(ContentTest, APressTurnedIntoAScrollIsNoClick) {
    auto& list = MakeWidget<UComponent>(R"({ "rect": { "size": [800, 800] }, "components": { "UComponent": { "draggable": true } } })");
    UButton& button = MakeButton();
    button.GetObject().SetParent(&list.GetObject());
    int clicks = 0;
    button.onClick.AddListener([&](UContent*, FPointerEventData&) { ++clicks; });
    Press(button);
    EXPECT_EQ(Page(button), "pressed");
    Move(button, {0, 60});
    Step();
    EXPECT_EQ(Page(button), "normal");
    Lift();
    EXPECT_EQ(clicks, 0);
}

TEST_F(ContentTest, OnlyWhoHasARestingPointerSeesWhatItRestsOn) {
    UButton& button = MakeButton();
    engine::Input::FeedMouse(test::PlaceOnScreen(button));
    Step(2);
    EXPECT_TRUE(button.IsPointerInside());
    EXPECT_EQ(Page(button), "normal");
    Config().interactivePlatform = EPlatform::Standalone;
    engine::Input::FeedMouse({0, 0});
    Step(2);
    engine::Input::FeedMouse(test::PlaceOnScreen(button));
    Step(2);
    EXPECT_EQ(Page(button), "highlight");
    button.Focus();
    EXPECT_EQ(Page(button), "focus");
    button.SetActive(false);
    EXPECT_EQ(EventSystem::Get().Selected(), nullptr);
    EXPECT_EQ(Page(button), "normal");
}

TEST_F(ContentTest, KeysSkipWhoCannotBeSelectedAndNeverTurnInACircle) {
    UButton &a = MakeButton(), &b = MakeButton("", {0, 200}), &c = MakeButton("", {0, 400});
    auto upTo = [](UButton& from, UButton& to) { from.SetNavigation({FNavigation::EMode::Explicit, &to, {}, {}, {}}); };
    upTo(a, b);
    upTo(b, c);
    upTo(c, b);
    b.SetInteractable(false);
    EXPECT_EQ(a.FindSelectableOnUp(), &c);
    c.SetInteractable(false);
    EXPECT_EQ(a.FindSelectableOnUp(), nullptr);
}

TEST_F(ContentTest, WithoutNeighboursTheNearestStraightAheadIsNext) {
    const std::string automatic = R"(, "navigation": { "mode": "Automatic" })";
    UButton &start = MakeButton(automatic), &nearby = MakeButton(automatic, {0, 200}), &far = MakeButton(automatic, {0, 600});
    MakeButton("", {0, 100});  // lies between them, but takes no part in the navigation
    EXPECT_EQ(start.FindSelectableOnUp(), &nearby);
    EXPECT_EQ(nearby.FindSelectableOnUp(), &far);
    EXPECT_EQ(start.FindSelectableOnDown(), nullptr);
    start.Focus();
    EventSystem::Get().Move(engine::MoveDirection::Up);
    EXPECT_EQ(EventSystem::Get().Selected(), &nearby.GetObject());
}

TEST_F(ContentTest, ALoopOverAllControlsMayReplaceThem) {
    MakeButton();
    MakeButton();
    for (UContent* control : UContent::AllSelectables()) {
        MakeButton();
        control->SetActive(false);
    }
    EXPECT_EQ(UContent::AllSelectables().size(), 2u);
}

}  // namespace
