#include "engine/Engine.h"

#include <algorithm>
#include <cassert>

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Gesture.h"
#include "engine/media/Sound.h"
#include "engine/physics/CollisionMatrix.h"
#include "engine/render/Graphics.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/Assets.h"
#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneWorld.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tween.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/Haptics.h"
#include "engine/system/Http.h"
#include "engine/system/Input.h"
#include "engine/system/JavaBridge.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Preferences.h"
#include "engine/system/Screen.h"
#include "engine/system/TextInput.h"
#include "engine/system/Threads.h"
#include "engine/system/TouchKeyboard.h"
#include "engine/system/Window.h"
#include "engine/system/WorkerPool.h"
#include "engine/text/FloatingNumber.h"
#include "engine/text/Font.h"

namespace engine {

namespace {

Engine* currentEngine = nullptr;

}  // namespace

/// Services whose order matters: each is destroyed before those above it.
struct Engine::Services {
    explicit Services(const EngineSettings& settings)
        : window(settings.window ? std::make_unique<Window>(settings.title, settings.screen) : nullptr), render(window != nullptr) {}

    std::unique_ptr<Window> window;
    RenderSystem render;
    EventSystem events;
    RoutineRunner routines;
    SceneWorld scenes;
};

Engine::Engine(EngineSettings settings) : settings_(std::move(settings)) {
    assert(!currentEngine && "only one engine may exist at a time");
    currentEngine = this;
    SetFileRoots(settings_.dataFolder, settings_.contentFolder);
    Clock::Reset();
    Preferences::Load();
    Tweens::Begin();
    App::Reset();
    Screen::SetSize(settings_.screen);
    Screen::SetSafeArea(std::nullopt);
    Screen::SetFlipped(false);
    Input::Reset();
    Keyboard::Reset();
    TextInput::Reset();
    TouchKeyboard::Reset();
    Haptics::Reset();
    Gesture::Reset();
    services_ = std::make_unique<Services>(settings_);
    Sounds::Begin(settings_.sound);
}

Engine::~Engine() {
    services_->scenes.SendQuit();
    services_->scenes.End();  // first, because `OnDisabled` and `OnDestroyed` may use assets and write preferences
    EndHttp();
    EndWorkers();
    Preferences::Save();  // before the Java classes end: one of them reports errors, such as a full disk
    ForgetJavaClasses();
    Sounds::End();
    Canvases::willRender.Clear();
    FloatingNumber::DropPools();
    Font::DropGlyphs();
    DropAllAssets();
    ForgetAtlas();
    ForgetCollisionMatrix();
    services_.reset();
    Tweens::End();
    currentEngine = nullptr;
}

Engine& Engine::Current() { return *currentEngine; }
bool Engine::Exists() { return currentEngine != nullptr; }

bool Engine::RunFrame() {
    double now = Clock::MachineSeconds();
    float passed = lastFrame_ > 0 ? static_cast<float>(now - lastFrame_) : 0;
    lastFrame_ = now;
    Clock::BeginFrame(std::min(passed, Time::LONGEST_FRAME), passed);
    Frame();
    // Wakes a little early, because a sleep may last longer than asked for. With vertical sync such a frame would miss the display's refresh.
    constexpr double EARLY = 0.0005;
    int rate = App::TargetFrameRate();
    if (rate == 0 && isPaused_) rate = 60;  // a frame that isn't drawn doesn't wait for the screen
    if (rate > 0) Clock::SleepUntil(lastFrame_ + 1.0 / rate - EARLY);
    return !quits_;
}

void Engine::Step(float seconds) {
    Clock::BeginFrame(seconds, seconds);
    Frame();
}

/// Returns the largest size, in pixels, that fits into the window and has a shape that the game can fill.
static Vector2Int PictureSize(Vector2Int window, const EngineSettings& settings) {
    float width = static_cast<float>(window.x), height = static_cast<float>(window.y);
    return {static_cast<int>(std::min(width, height * settings.widest)), static_cast<int>(std::min(height, width / settings.slimmest))};
}

void Engine::TakeWindowEvents() {
    Window::Changes changes = services_->window->TakeEvents();
    Screen::SetSize(PictureSize(services_->window->Size(), settings_));
    if (changes.isClosed) Quit();
    if (Time::Frame() <= 1) {
        // The window reports its first state in the same way as changes. Components aren't told of it: otherwise a game that starts in the
        // background would begin paused.
        hasFocus_ = changes.hasFocus.value_or(hasFocus_);
        isPaused_ = changes.isHidden.value_or(isPaused_);
        return;
    }
    if (changes.hasFocus) SetFocus(*changes.hasFocus);
    if (changes.isHidden) SetPaused(*changes.isHidden);
}

void Engine::ResizeWindow(Vector2Int size) { services_->window->Resize(size); }

void Engine::SetFocus(bool hasFocus) {
    if (hasFocus_ == hasFocus) return;
    hasFocus_ = hasFocus;
    if (!hasFocus) {
        Input::CancelAll();
        Keyboard::CancelAll();
        services_->events.LoseFocus();
    }
    services_->scenes.SendFocus(hasFocus);
    if (!hasFocus) Preferences::Save();
}

void Engine::SetPaused(bool isPaused) {
    if (isPaused_ == isPaused) return;
    isPaused_ = isPaused;
    Sounds::SetPaused(isPaused);
    services_->scenes.SendPaused(isPaused);
    if (isPaused) Preferences::Save();
}

void Engine::Frame() {
    SceneWorld& scenes = services_->scenes;
    RoutineRunner& routines = services_->routines;

    if (services_->window) TakeWindowEvents();
    Font::MakeRoomIfFull();
    scenes.ActivateReadyScene();
    RunMainCallbacks();

    Input::Sample();
    Keyboard::Sample();
    services_->events.Update();
    Gesture::Update();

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
    ClipPlayer::AdvanceAll();
    Animator::AdvanceAll();
    ParticleSystem::AdvanceAll();
    scenes.RunFirstFrames();  // of components that the steps above have created: they are drawn in this frame
    scenes.RunLateFrames();

    Canvases::UpdateNow();

    if (drawsFrames && !isPaused_) {
        scenes.ShowBetweenSteps(Clock::ShareOfNextStep());
        if (services_->window) Graphics::BeginWindow(services_->window->Size());
        services_->render.RenderFrame();
        Canvases::DrawOverlays();
        scenes.ShowTruePlaces();
        if (services_->window) {
            Graphics::EndWindow(settings_.frame);
            services_->window->Show();
        }
    }

    routines.ResumeEndOfFrame();
    scenes.FreeTheDead();

    Sounds::Update();
    Haptics::Update();
    Preferences::SaveWhenDue();
}

}  // namespace engine
