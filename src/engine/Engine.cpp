#include "engine/Engine.h"

#include <algorithm>
#include <cassert>

#include "engine/render/ParticleSystem.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "engine/system/Files.h"
#include "engine/system/Screen.h"
#include "engine/system/Window.h"

namespace engine {

namespace {
Engine* current = nullptr;
}

/// In the order in which they are made; they go the other way round.
struct Engine::Services {
    explicit Services(const EngineSettings& settings)
        : window(settings.window ? std::make_unique<Window>(settings.title, settings.screen) : nullptr), render(window != nullptr) {}

    std::unique_ptr<Window> window;
    RenderSystem render;
    RoutineRunner routines;
    SceneWorld scenes;
};

Engine::Engine(EngineSettings settings) : settings_(std::move(settings)) {
    assert(!current && "one engine at a time");
    current = this;
    SetFileRoots(settings_.dataFolder, settings_.contentFolder);
    Clock::Reset();
    Tweens::Begin();
    Screen::SetSize(settings_.screen);
    services_ = std::make_unique<Services>(settings_);
}

Engine::~Engine() {
    services_->scenes.SendQuit();
    DropAllAssets();
    services_.reset();
    Tweens::End();
    current = nullptr;
}

Engine& Engine::Current() { return *current; }
bool Engine::Exists() { return current != nullptr; }

bool Engine::RunFrame() {
    double now = Clock::MachineSeconds();
    float passed = lastFrame_ > 0 ? static_cast<float>(now - lastFrame_) : 0;
    lastFrame_ = now;
    Clock::BeginFrame(std::min(passed, Time::LONGEST_FRAME), passed);
    Frame();
    return !quits_;
}

void Engine::Step(float seconds) {
    Clock::BeginFrame(seconds, seconds);
    Frame();
}

void Engine::Frame() {
    SceneWorld& scenes = services_->scenes;
    RoutineRunner& routines = services_->routines;

    if (services_->window) Screen::SetSize(services_->window->Size());
    scenes.ActivateReadyScene();

    while (Clock::BeginStep()) {
        scenes.RunFirstFrames();
        scenes.RunSteps();
        scenes.StepPhysics();
    }
    Clock::EndSteps();

    scenes.RunFirstFrames();
    scenes.RunFrames();
    routines.ResumeDue();
    Tweens::Advance();
    ParticleSystem::AdvanceAll();
    scenes.RunLateFrames();

    scenes.ShowBetweenSteps(Clock::ShareOfNextStep());
    services_->render.RenderFrame();
    scenes.ShowTruePlaces();
    if (services_->window) services_->window->Show();

    routines.ResumeEndOfFrame();
    scenes.FreeTheDead();
}

}  // namespace engine
