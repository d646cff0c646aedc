// What a battle costs, beside the bare figures of the engine's benches: BodiesBare and SpritesBare.

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

#include "app/Game.h"
#include "archive/EventRecord.h"
#include "archive/StatisticsManager.h"
#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "bricks/BrickManager.h"
#include "core/SceneController.h"
#include "engine/physics/Collider.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "levels/LevelManager.h"

using namespace Vantorel;

namespace {

/// A full field of bricks that never break, and the turn waiting.
class Battle {
public:
    static constexpr float STEP = engine::Time::FIXED_STEP;

    explicit Battle(bool window) : engine_(Settings(window)) {
        engine_.drawsFrames = window;
        EventRecord::EndFirstTeach();
        SceneController::SelectLevel(LevelType::MainLine, 3);  // an arena without mechanisms
        engine::MakeObject("Statistics").Add<StatisticsManager>();
        engine::Copy(*engine::Load<engine::Template>("battle/battle"));
        Until(StateName::Idle);
        BrickManager::Instance()->Init();
        for (int row = 1; row <= BrickManager::ROWS; ++row)
            for (int col = 1; col <= BrickManager::COLUMNS; ++col) BrickManager::Instance()->GenerateBrick({BrickType::SimpleBrick, row, col, 1e9f}, false);
    }
    /// The floor throws back, too: every ball stays in the field, as in the bare figure.
    void Shoot(int balls) {
        engine::Object& ground = *engine::FindObject("Ground");
        ground.SetLayer(engine::Layer::Wall);
        ground.Get<engine::BoxCollider>()->isTrigger = false;
        InputManager::Instance()->FakeShootRay(20);
        StateMachine::Instance()->ChangeState(StateName::Shooting);
        BallManager::Instance()->GenerateBalls({0, -4}, balls, SkillType::NoneSkill, ElementType::None, false);
    }
    void Until(StateName state) {
        do Step();
        while (StateMachine::Instance()->CurrentState() != state);
    }
    void Step() { engine_.Step(STEP); }

private:
    static engine::EngineSettings Settings(bool window) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        engine::EngineSettings settings = GameSettings(std::filesystem::temp_directory_path() / "vantorel-bench-battle");
        std::filesystem::remove_all(settings.dataFolder);
        settings.window = window;
        settings.screen = {540, 960};
        return settings;
    }
    engine::Engine engine_;
};

void Volley(benchmark::State& state) {
    Battle battle(false);
    battle.Shoot(200);
    size_t balls = 0;
    for (auto _ : state) {
        battle.Step();
        balls += BallManager::Instance()->Balls().size();
    }
    state.counters["balls"] = benchmark::Counter(static_cast<double>(balls), benchmark::Counter::kAvgIterations);
    state.counters["times real time"] = benchmark::Counter(Battle::STEP, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(Volley)->Unit(benchmark::kMicrosecond)->Iterations(60);

void BattleFrame(benchmark::State& state) {
    Battle battle(true);
    battle.Shoot(200);
    for (auto _ : state) {
        engine::RenderSystem::Get().RenderFrame();
        glFinish();
    }
    state.counters["draws"] = engine::RenderSystem::Get().DrawsLastFrame();
}
BENCHMARK(BattleFrame)->Unit(benchmark::kMicrosecond)->Iterations(100);

}  // namespace
