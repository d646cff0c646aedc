#include "engine/system/Input.h"

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using InputTest = test::EngineTest;

TEST_F(InputTest, APressIsSeenWhereItWasAndBeforeItsRelease) {
    Input::FeedTouch(3, TouchPhase::Began, {10, 10});
    Input::FeedTouch(3, TouchPhase::Moved, {20, 10});
    Input::FeedTouch(3, TouchPhase::Moved, {30, 10});
    Input::FeedTouch(3, TouchPhase::Ended, {40, 10});
    Input::FeedTouch(3, TouchPhase::Began, {50, 10});
    Input::FeedMouse({1, 1});
    Input::FeedMouseButton(0, true);
    Input::FeedMouse({5, 5});
    Input::FeedMouseButton(0, false);
    Step();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, Vector2(10, 10));
    EXPECT_TRUE(Input::WasMousePressed(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(1, 1));
    Step();
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Ended);
    EXPECT_EQ(Input::Touches()[0].movement, Vector2(30, 0));
    EXPECT_TRUE(Input::WasMouseReleased(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(5, 5));
    Step();
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Began);
    Input::FeedTouch(4, TouchPhase::Began, {0, 0});
    Input::CancelAll();
    Step();
    ASSERT_EQ(Input::Touches().size(), 1u) << "what was not seen yet never begins";
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Cancelled);
    Step();
    EXPECT_TRUE(Input::Touches().empty());
}

}  // namespace
