#include "ui/core/AnimMgr.h"

#include "engine/scene/Time.h"
#include "support/ui/UiTest.h"

namespace Lumora {
namespace {

using engine::Ease;

class AnimMgrTest : public test::UiTest {
protected:
    AnimMgrTest() : widget(&MakeWidget(R"({ "components": { "UWidget": {} } })")) {}
    AnimMgr::Callback Count() {
        return [this] { ++ends; };
    }
    float X() const { return widget->LocalPosition().x; }
    UWidget* widget;
    int ends = 0;
};

TEST_F(AnimMgrTest, GlidesOnThePlayersTimeAndEndsExactly) {
    engine::Time::SetScale(0);
    AnimMgr::Move(widget->GetObject(), "Position", {100, 0}, {.duration = 1, .ease = Ease::Linear}, Count());
    Run(0.5f);
    EXPECT_NEAR(X(), 50, 3);
    Run(0.6f);
    EXPECT_EQ(X(), 100);
    EXPECT_EQ(ends, 1);
}

TEST_F(AnimMgrTest, WithoutAnythingToAnimateItIsThereAtOnce) {
    AnimMgr::Move(widget->GetObject(), "Position", {10, 0}, {.duration = 0}, Count());
    AnimMgr::DoAlpha(*widget, "Opacity", 0.5f, {}, Count(), true);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(widget->RenderOpacity(), 0.5f);
    widget->SetActive(false);
    AnimMgr::Scale(widget->GetObject(), "Scale", {2, 2, 2}, {}, Count());
    EXPECT_EQ(widget->GetTransform().LocalScale().x, 2);
    EXPECT_EQ(ends, 3);
    AnimMgr::ShakePosition(widget->GetObject(), "ShakePosition", {{10, 10, 0}}, {}, Count());
    Step();
    EXPECT_EQ(ends, 3) << "an inactive object is not shaken";
}

TEST_F(AnimMgrTest, ItsObjectsSwitchBringsItToItsEnd) {
    AnimMgr::Move(widget->GetObject(), "Position", {100, 0}, {.duration = 1}, Count());
    Run(0.5f);
    widget->SetActive(false);
    Run(1);
    EXPECT_EQ(X(), 100);
    EXPECT_EQ(ends, 1);
}

TEST_F(AnimMgrTest, AWidgetThatIsRemovedFromItsObjectIsLeftAlone) {
    AnimMgr::DoAlpha(*widget, "Opacity", 0, {.duration = 1}, Count());
    engine::Destroy(widget);
    Run(1.1f);
    EXPECT_EQ(ends, 1);
}

TEST_F(AnimMgrTest, ASecondOneRunsBesideTheFirstUntilBothAreKilled) {
    for (float x : {100.0f, 200.0f}) AnimMgr::Move(widget->GetObject(), "Position", {x, 0}, {.duration = 1}, Count());
    Run(0.5f);
    EXPECT_TRUE(AnimMgr::IsTweening(widget->GetObject(), "Position"));
    EXPECT_FALSE(AnimMgr::IsTweening(widget->GetObject(), "Posi"));
    AnimMgr::Kill(widget->GetObject(), "Position");
    float place = X();
    Run(1);
    EXPECT_EQ(X(), place);
    EXPECT_EQ(ends, 0);
}

TEST_F(AnimMgrTest, PlacesDoNotOvershootButNumbersDo) {
    float highest = 0, farthest = 0;
    FTweenData back{.duration = 0.5f, .ease = Ease::OutBack};
    AnimMgr::Scalar(widget->GetObject(), "Value", 0, 100, back, [&](float value) { highest = std::max(highest, value); });
    AnimMgr::Move(widget->GetObject(), "Position", {100, 0}, back);
    for (int i = 0; i < 40; ++i) {
        Step();
        farthest = std::max(farthest, X());
    }
    EXPECT_GT(highest, 105);
    EXPECT_EQ(farthest, 100);
}

TEST_F(AnimMgrTest, InAndOutChangePlaces) {
    for (auto [ease, reversed] : {std::pair(Ease::InQuad, Ease::OutQuad),
                                  {Ease::OutBounce, Ease::InBounce},
                                  {Ease::InOutSine, Ease::InOutSine},
                                  {Ease::Linear, Ease::Linear},
                                  {Ease::OutFlash, Ease::InFlash},
                                  {Ease::Flash, Ease::Flash},
                                  {Ease::InSine, Ease::OutSine}})
        EXPECT_EQ(AnimMgr::Reverse(ease), reversed) << engine::NameOf(ease);
}

}  // namespace
}  // namespace Lumora
