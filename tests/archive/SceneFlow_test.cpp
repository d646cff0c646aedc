// `SceneController`: it changes scenes with a fade, gives stamina back as time passes, and restores the sound setting.

#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "core/SceneFader.h"
#include "engine/base/PackedText.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "support/archive/GameTest.h"

using namespace Vantorel;

namespace {
class SceneFlow : public test::GameTest {
protected:
    static int Faders() {
        return static_cast<int>(std::ranges::count_if(engine::AllRoots(), [](engine::Object* root) { return root->Get<SceneFader>(); }));
    }
};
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

TEST_F(SceneFlow, ATripWithoutAGoalEndsWhereItBegan) {
    engine::MakeObject("Controller").Add<SceneController>();
    Step();
    ExpectLog("Nowhere");
    SceneController::LoadSceneForName("Nowhere", 0.2f);
    SceneController::LoadSceneForName("Nowhere", 0.2f);
    Step();
    EXPECT_EQ(Faders(), 1) << "the second tap is ignored";
    Run(1);
    EXPECT_EQ(Faders(), 0);
}

TEST_F(SceneFlow, TheBattleAppearsWithoutAWhiteFade) {
    engine::SetFileText(engine::FileRoot::Content, "scenes/DemoScene.json", R"({ "objects": [ { "name": "Battle" } ] })");
    engine::MakeObject("Controller").Add<SceneController>();
    Step();
    bool isOpening = false;
    SceneController::onBattleScene = [&] { isOpening = true; };
    SceneController::LoadSceneForName("DemoScene", 0.2f);
    for (int frame = 0; frame < 600 && !isOpening; ++frame) Step();
    SceneController::onBattleScene = nullptr;
    EXPECT_TRUE(engine::FindObject("Battle"));
    EXPECT_EQ(Faders(), 1) << "until the battle's display has seen that the view opens";
    Step(3);
    EXPECT_EQ(Faders(), 0);
}

TEST_F(SceneFlow, WithoutACatalogueOfPlansThePlayerKeepsHis) {
    SaveUtil::SetString(SaveConst::keyPlanPath, "ConfigDatas/RuntimeLoad/Mine");
    engine::SetFileText(engine::FileRoot::Content, "ConfigDatas/RuntimeLoad/PlanConfig", engine::Pack("{}"));
    ExpectLog("the catalogue of plans lists no plan");
    EXPECT_EQ(SceneController::LoadPath(), "ConfigDatas/RuntimeLoad/Mine");
}

TEST_F(SceneFlow, StaminaComesBackInWholePoints) {
    engine::MakeObject("Controller").Add<SceneController>();
    int most = Tb::Inst().Global.MaxVitality, period = Tb::Inst().Global.VitalityCD;
    const VitalityData& stamina = ArchiveUtil::PlayerData().vitality;
    for (auto [missing, left] : {std::pair(5, 2), {3, 0}, {2, 0}}) {
        ArchiveUtil::SetVitality(most - missing, START, false);
        SetTime(START + 3 * period + 100);
        Step();
        EXPECT_EQ(stamina.vit, most - left);
        EXPECT_EQ(stamina.timestamp, START + 3 * period) << "the unfinished part counts on";
        SetTime(START);
    }
}

TEST_F(SceneFlow, StaminaComesBackAfterAClockThatRanAhead) {
    engine::MakeObject("Controller").Add<SceneController>();
    int most = Tb::Inst().Global.MaxVitality;
    SetTime(START + 365 * DAY);
    ArchiveUtil::SetVitality(most - 2, START + 365 * DAY, false);
    SetTime(START);
    SetTime(START + Tb::Inst().Global.VitalityCD);
    Step();
    EXPECT_EQ(ArchiveUtil::PlayerData().vitality.vit, most - 1);
}

TEST_F(SceneFlow, ARestartPaysNoHourTwice) {
    int most = Tb::Inst().Global.MaxVitality, period = Tb::Inst().Global.VitalityCD, now = START + 4 * period + 10;
    engine::MakeObject("Controller").Add<SceneController>();
    ArchiveUtil::SetVitality(most - 20, START, true);
    SetTime(now);
    Step();
    for (int start = 1; start <= 3; ++start) {
        Restart();
        Step();  // a frame before the server tells the time
        SetTime(now);
        Step();
        EXPECT_EQ(ArchiveUtil::PlayerData().vitality.vit, most - 16);
    }
}

TEST_F(SceneFlow, SoundThatWasSwitchedOffStaysOff) {
    SoundManager::SetMute(true);
    Restart();
    engine::Sounds::SetMuted(false);
    engine::MakeObject("Controller").Add<SceneController>();
    EXPECT_TRUE(engine::Sounds::IsMuted());
    SoundManager::SetMute(false);
}
