#include "ui/widgets/URotationRect.h"

#include <fmt/core.h>

#include <cmath>

#include "support/ui/UiTest.h"
#include "ui/core/Utils.h"

using namespace Lumora;

namespace {

class RotationRectTest : public test::UiTest {
protected:
    /// Makes a wheel of 400 x 400 with a label on it.
    void Open(const std::string& settings) {
        host = &MakeWidget<URotationRect>(fmt::format(
            R"({{ "rect": {{ "size": [400, 400] }}, "components": {{ "URotationRect": {{ "rawContent": {{ "inside": "Wheel" }}, "fillSize": true,
            "rotateTool": {{ {} }} }} }}, "children": [ {{ "name": "Wheel", "rect": {{ "size": [10, 10] }}, "components": {{ "URayBox": {{ "visibility": "Visible" }} }},
            "children": [ {{ "name": "RotatedRoot 1", "rect": {{ "position": [0, 100] }} }} ] }} ] }})",
            settings));
        tool = &host->RotateTool();
        Step(5);
    }
    static Vector2 At(float angle) {
        return Vector2(std::cos(angle * engine::DEGREES_TO_RADIANS), std::sin(angle * engine::DEGREES_TO_RADIANS)) * 150;
    }
    /// Presses the wheel at one angle and turns it to another, in steps of 5 degrees. The finger stays down.
    void Turn(float from, float to) {
        const Vector2 middle = test::PlaceOnScreen(*host);
        const int steps = engine::RoundToInt(std::abs(to - from) / 5);
        Touch(engine::TouchPhase::Began, finger = middle + At(from));
        Step();
        for (int i = 1; i <= steps; ++i) {
            Touch(engine::TouchPhase::Moved, finger = middle + At(from + (to - from) * static_cast<float>(i) / static_cast<float>(steps)));
            Step();
        }
    }
    void LetGo() {
        Touch(engine::TouchPhase::Ended, finger);
        Run(2);
    }

    URotationRect* host = nullptr;
    URotateTool* tool = nullptr;
    Vector2 finger;
};

TEST_F(RotationRectTest, AWheelTurnsTheShortWayAndItsLabelsStayUpright) {
    Open(R"("inertia": false)");
    Turn(350, 370);
    EXPECT_NEAR(tool->Angle(), 15, 0.1) << "the first step begins the drag";
    LetGo();
    EXPECT_NEAR(tool->Angle(), 15, 0.1);
    host->GoToAngle(10, true);
    float lowest = 10, highest = 0;
    host->RegisterToRotateEvent([&](float angle) { angle < 180 ? lowest = std::min(lowest, angle) : highest = std::max(highest, angle); });
    host->GoToAngle(350, false);
    Run(1);
    EXPECT_NEAR(tool->Angle(), 350, 0.01);
    EXPECT_LT(lowest, 5);
    EXPECT_GT(highest, 355);
    EXPECT_NEAR(std::remainder(host->Content()->GetObject().FindChild("RotatedRoot 1")->GetTransform().Angle(), 360.0f), 0, 0.01);
}

TEST_F(RotationRectTest, ACopyHasOneContent) {
    Open("");
    const UWidget* copy = Utils::InstantiateWidget(host, &Root());
    Step();
    EXPECT_EQ(copy->GetObject().Children().size(), 2u) << "the template and what shows";
}

TEST_F(RotationRectTest, ATemplateThatMeansItsRawContentIsRefused) {
    ExpectLog("unknown key \"content\"");
    Make(
        R"({ "rect": {}, "components": { "URotationRect": { "content": "Wheel" } }, "children": [ { "name": "Wheel", "rect": {}, "components": { "UWidget": {} } } ] })");
}

TEST_F(RotationRectTest, PastItsLimitsItResistsAndSpringsBack) {
    Open(R"("rotationMin": 30, "rotationMax": 330, "inertia": false)");
    host->GoToAngle(300, true);
    Turn(0, 55);
    EXPECT_NEAR(tool->Angle(), 340.67f, 0.1);
    int ends = 0;
    host->RegisterToRotateEndEvent([&] { ++ends; });
    Run(1);
    EXPECT_EQ(ends, 0) << "a finger holds it";
    LetGo();
    EXPECT_NEAR(tool->Angle(), 330, 0.01);
    EXPECT_EQ(ends, 1);
    host->GoToAngle(350, true);
    EXPECT_NEAR(tool->Angle(), 330, 0.01);
    host->GoToAngle(INFINITY, true);
    EXPECT_NEAR(tool->Angle(), 330, 0.01);
}

TEST_F(RotationRectTest, AClampedWheelRestsAtTheLimitInItsWay) {
    Open(R"("rotationMax": 270, "movementType": "Clamped")");
    host->GoToAngle(10, true);
    int ends = 0;
    host->RegisterToRotateEndEvent([&] { ++ends; });
    host->GoToAngle(260, false);
    Run(2);
    EXPECT_NEAR(std::remainder(tool->Angle(), 360.0f), 0, 0.01);
    EXPECT_EQ(ends, 1);
}

TEST_F(RotationRectTest, AClampedWheelTurnsBackFromALimit) {
    Open(R"("rotationMax": 92, "interval": 45, "movementType": "Clamped", "maxVelocity": 540)");
    host->GoToAngle(45, true);
    Run(1);
    int ends = 0;
    host->RegisterToRotateEndEvent([&] { ++ends; });
    Turn(0, 50);
    LetGo();  // near 90, so fast that it runs against the limit
    EXPECT_NEAR(tool->Angle(), 90, 0.01);
    EXPECT_EQ(ends, 1);

    tool->interval = 0;
    tool->rotationMax = 270;
    host->GoToAngle(40, true);
    Run(1);
    host->GoToAngle(260, false);  // the short way leads to the limit at 0
    while (tool->Angle() > 0.01f) Step();
    host->GoToAngle(60, false);
    Run(2);
    EXPECT_NEAR(tool->Angle(), 60, 0.01);
}

TEST_F(RotationRectTest, ItRestsOnTheNearestStepWithinItsLimits) {
    struct Case {
        float min, max, interval, from, to;
    };
    for (const Case& test : {Case{0, 360, 45, 100, 90}, Case{0, 360, 45, 157.6f, 180}, Case{0, 360, 45, 350, 0}, Case{20, 80, 45, 75, 45},
                             Case{50, 80, 45, 60, 60}, Case{300, 60, 50, 45, 50}, Case{300, 70, 50, 350, 350}, Case{310, 60, 100, 320, 0}}) {
        Open(fmt::format(R"("rotationMin": {}, "rotationMax": {}, "interval": {})", test.min, test.max, test.interval));
        int ends = 0;
        host->RegisterToRotateEndEvent([&] { ++ends; });
        host->GoToAngle(test.from, true);
        Run(2);
        EXPECT_NEAR(std::remainder(tool->Angle() - test.to, 360.0f), 0, 0.011)
            << test.from << " in " << test.min << " to " << test.max << " by " << test.interval;
        EXPECT_EQ(ends, 1);
        host->DestroySafely();
    }
}

TEST_F(RotationRectTest, AMouseWheelTurnsItStepByStep) {
    for (const char* inertia : {"true", "false"}) {
        Open(fmt::format(R"("interval": 45, "rotationMax": 90, "inertia": {})", inertia));
        for (float goal : {45.0f, 90.0f, 90.0f}) {
            engine::Input::FeedMouse(test::PlaceOnScreen(*host));
            engine::Input::FeedWheel({0, 1});
            Run(1);
            EXPECT_NEAR(tool->Angle(), goal, 0.01f) << inertia;
        }
        host->DestroySafely();
    }
}

TEST_F(RotationRectTest, AFlungWheelCoastsOverItsSeam) {
    Open(R"("maxVelocity": 540)");
    host->GoToAngle(330, true);
    Turn(0, 60);
    EXPECT_GT(tool->Velocity(), 200);
    LetGo();
    EXPECT_GT(tool->Angle(), 60);
    EXPECT_LT(tool->Angle(), 300);
}

TEST_F(RotationRectTest, AnAngleAskedForWhileItIsOffIsThereAtOnce) {
    Open("");
    host->SetActive(false);
    host->GoToAngle(90, false);
    host->SetActive(true);
    EXPECT_NEAR(tool->Angle(), 90, 0.01);
    EXPECT_EQ(host->Content()->RectSize(), Vector2(400, 400));
    EXPECT_FALSE(host->GetObject().FindChild("Wheel")->IsActive());
}

}  // namespace
