// What a player waits for from the start to the first battle, and what the game then holds. Once for each program:
//
//     taskset -c 0,1 build/release/bench --benchmark_filter=Start

#include <benchmark/benchmark.h>

#include <ctime>
#include <filesystem>
#include <fstream>
#include <string>

#include "app/Game.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/StateMachine.h"
#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "ui/game/GUIConst.h"
#include "ui/game/TabPanel.h"
#include "ui/game/UIManager.h"

using namespace Vantorel;

namespace {

/// Of all threads: on a phone none of them comes for free.
template <class F>
double ProcessorSeconds(const F& work) {
    std::clock_t before = std::clock();
    work();
    return static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
}

double MegabytesHeld() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double kilobytes = 0; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
    return 0;
}

void Start(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    engine::EngineSettings settings = GameSettings(std::filesystem::temp_directory_path() / "vantorel-bench-start");
    std::filesystem::remove_all(settings.dataFolder);
    settings.window = true;
    auto& seconds = state.counters;
    for (auto _ : state) {
        std::unique_ptr<engine::Engine> game;
        auto step = [&] { game->Step(1.0f / 60); };
        auto until = [&](const char* scene) {
            while (engine::CurrentScene().Name() != scene) step();
        };
        seconds["first frame"] = ProcessorSeconds([&] {
            game = std::make_unique<engine::Engine>(settings);
            StartGame();
            until("IntroScene");
        });
        SceneController::Instance()->agree = true;
        for (double last = 0; engine::CurrentScene().Name() != "MenuScene"; seconds["home's first frame"] = last) last = ProcessorSeconds(step);

        auto frameOf = [&](TabType tab) {
            constexpr int FRAMES = 60;
            UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
            for (int i = 0; i < FRAMES; ++i) step();  // it has opened
            return ProcessorSeconds([&] {
                       for (int i = 0; i < FRAMES; ++i) step();
                   }) / FRAMES;
        };
        step();
        seconds["home"] = frameOf(TabType::Home);
        seconds["shop"] = frameOf(TabType::Shop);
        SceneController::Instance()->skinTab = SkinTabType::Circuit;
        seconds["board"] = frameOf(TabType::Skin);

        SceneController::SelectLevel(LevelType::MainLine, 0);
        SceneController::LoadSceneForName("DemoScene", 0.5f);
        until("DemoScene");
        for (int i = 0; i < 300; ++i) step();
        state.counters["MB in the first battle"] = MegabytesHeld();
    }
    engine::ResetStatics();
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
