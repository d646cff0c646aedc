// From scene to scene: what stays, and that every fade ends.

#include "core/SceneController.h"
#include "core/SceneFader.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "support/game/GameTest.h"

using namespace Vantorel;

namespace {
class SceneFlow : public test::GameTest {};
}  // namespace

TEST_F(SceneFlow, TheFirstManagerStaysAndASecondGoes) {
    auto& first = engine::MakeObject("First").Add<SceneController>();
    Step();
    engine::Ref<SceneController> second = &engine::MakeObject("Second").Add<SceneController>();
    Step(2);
    EXPECT_FALSE(second);
    EXPECT_EQ(SceneController::Instance(), &first);
}

TEST_F(SceneFlow, AFadeEndsThoughTheGameStandsStill) {
    engine::SetFileText(engine::FileRoot::Content, "scenes/Attic.json", R"({ "objects": [ { "name": "Arrived" } ] })");
    engine::MakeObject("Controller").Add<SceneController>();
    Step();
    engine::Time::SetScale(0);
    SceneController::LoadSceneForName("Attic", 0.2f);
    for (int frame = 0; frame < 600 && !engine::FindObject("Arrived"); ++frame) Step();
    EXPECT_TRUE(engine::FindObject("Arrived"));
    Run(0.5f);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_TRUE(SceneController::Instance());
}
