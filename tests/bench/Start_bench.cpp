// Measures what a player waits for from the start to the first battle, and how much memory the game then holds. A process can measure its start only
// once:
//
//     taskset -c 0,1 build/release/bench --benchmark_filter=Start
//
// Figures are seconds of processor time. "worst" is the longest frame of the main thread, which a player feels as a hitch. All other figures count
// every thread, since on a phone no thread is free.

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <limits>
#include <string>

#include "app/Game.h"
#include "app/LoadingManager.h"
#include "archive/SceneController.h"
#include "archive/UnlockArchive.h"
#include "battle/StateMachine.h"
#include "engine/base/Statics.h"
#include "engine/scene/Scene.h"
#include "engine/system/TemporaryFolder.h"
#include "panels/GUIConst.h"
#include "panels/TabPanel.h"
#include "panels/UIManager.h"

using namespace Vantorel;

namespace {

struct Cost {
    double all, main;  ///< processor seconds of all threads, and of the calling thread
};

template <class F>
Cost CostOf(const F& work) {
    auto used = [](clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    Cost before{used(CLOCK_PROCESS_CPUTIME_ID), used(CLOCK_THREAD_CPUTIME_ID)};
    work();
    return {used(CLOCK_PROCESS_CPUTIME_ID) - before.all, used(CLOCK_THREAD_CPUTIME_ID) - before.main};
}

double MegabytesHeld() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double kilobytes = 0; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1024;
    return 0;
}

/// The game in its first scene.
class StartedGame {
public:
    explicit StartedGame(benchmark::UserCounters& seconds) : seconds_(seconds) {
        engine::ResetStatics();  // other benchmarks may have run before
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        static const engine::TemporaryFolder folder;
        engine::EngineSettings settings = GameSettings(folder.Path() + "/data");
        std::filesystem::remove_all(settings.dataFolder);
        settings.window = true;
        seconds_["first frame"] = CostOf([&] {
                                      engine_ = std::make_unique<engine::Engine>(settings);
                                      StartGame();
                                      Until("IntroScene");
                                  }).all;
        SceneController::Instance()->agree = true;
    }
    ~StartedGame() {
        engine_.reset();
        engine::ResetStatics();
    }
    StartedGame(const StartedGame&) = delete;

    /// Runs frames and waits until they are drawn. Software OpenGL lags up to eight frames behind, which the next measured frame would pay for.
    void Step(int frames = 1) {
        for (; frames > 0; --frames) engine_->Step(1.0f / 60);
        glFinish();
    }
    void Until(std::string_view scene) {
        while (engine::CurrentScene().Name() != scene) Step();
    }

    /// Runs the film until the home stands. The player skips the rest of the film after so many frames.
    void ReachHome(int watched = std::numeric_limits<int>::max()) {
        auto isThere = [] { return engine::CurrentScene().Name() == "MenuScene"; };
        Cost frame{};
        double worst = 0;
        for (int i = 0; !isThere(); ++i) {
            worst = std::max(worst, frame.main);
            if (i == watched) engine::FindObject("Loading")->Get<LoadingManager>()->skipButton->onClick();
            frame = CostOf([&] { Step(); });
        }
        seconds_["film's worst"] = worst;
        seconds_["home's first frame"] = frame.all;
        worst = frame.main;
        for (int i = 0; i < 60; ++i) worst = std::max(worst, CostOf([&] { Step(); }).main);
        seconds_["home's worst"] = worst;
    }

private:
    benchmark::UserCounters& seconds_;
    std::unique_ptr<engine::Engine> engine_;
};

void Start(benchmark::State& state) {
    auto& seconds = state.counters;
    for (auto _ : state) {
        StartedGame game(seconds);
        game.ReachHome();
        double worst = 0;
        auto frameOf = [&](TabType tab) {
            constexpr int FRAMES = 60;
            UIManager::Instance()->Get<TabPanel>(GUIConst::TAB_PANEL)->SwitchTab(tab);
            for (int i = 0; i < FRAMES; ++i) worst = std::max(worst, CostOf([&] { game.Step(); }).main);  // while the tab opens
            return CostOf([&] { game.Step(FRAMES); }).all / FRAMES;
        };
        seconds["home"] = frameOf(TabType::Home);
        seconds["shop"] = frameOf(TabType::Shop);
        SceneController::Instance()->skinTab = SkinTabType::Circuit;
        seconds["board"] = frameOf(TabType::Skin);
        seconds["tabs' worst"] = worst;

        SceneController::SelectLevel(LevelType::MainLine, 0);
        SceneController::LoadSceneForName("DemoScene", 0.5f);
        game.Until("DemoScene");
        game.Step(300);
        state.counters["MB in the first battle"] = MegabytesHeld();
    }
}
BENCHMARK(Start)->Iterations(1)->Unit(benchmark::kMillisecond);

void StartWithoutFilm(benchmark::State& state) {
    constexpr int SOONEST = 24;  // frames: a first touch shows the button to skip the film, a second one presses it
    for (auto _ : state) StartedGame(state.counters).ReachHome(SOONEST);
}
BENCHMARK(StartWithoutFilm)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
