// The engine: starts and ends all engine services (window, scenes, input, sound, assets), and runs the frames.
//
// A program creates one `Engine` at its start and calls `RunFrame` until that returns false. Tests call `Step` instead, which advances the time by a
// given length. Only one engine may exist at a time. `Engine::Frame` shows what happens in a frame, and in which order.
#pragma once

#include <limits>
#include <memory>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

struct EngineSettings {
    std::string contentFolder;  ///< files shipped with the game, only read
    std::string dataFolder;     ///< the player's files, such as saves
    std::string title = "Vantorel";
    Vector2Int screen{1080, 1920};  ///< size of the game's screen at the start; on a smaller desktop it is reduced in proportion
    /// The smallest and the largest ratio width / height that the game can fill. In a window outside of this range the game is shown in the middle,
    /// with bars of the colour `frame` beside it, or above and below.
    float slimmest = 0, widest = std::numeric_limits<float>::infinity();
    Color frame{0, 0, 0, 1};
    /// True opens a window and draws the game in it. False draws nothing, while everything else runs as usual. With the environment variable
    /// SDL_VIDEODRIVER=offscreen, true needs no display.
    bool window = false;
    bool sound = false;  ///< false: sounds are silent, but take as long as they would
};

class Engine {
public:
    explicit Engine(EngineSettings settings);
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();
    static bool Exists();
    const EngineSettings& Settings() const { return settings_; }

    /// Runs one frame. The game advances by the real time since the last frame, at most by `Time::LONGEST_FRAME`. Then sleeps to keep the target
    /// frame rate. Returns false once the program should end.
    bool RunFrame();
    /// Runs one frame that lasts exactly this many unscaled seconds. For tests and scripts.
    void Step(float seconds);
    /// False runs frames without drawing them, which is faster. For scripts that look at few of the frames.
    bool drawsFrames = true;
    /// Makes `RunFrame` return false after the current frame, so that the program ends.
    void Quit() { quits_ = true; }

    /// Resizes the window, as if the player had dragged its edge. Only call this if `EngineSettings::window` is true. With
    /// SDL_VIDEODRIVER=offscreen, no side can become longer than at the start.
    void ResizeWindow(Vector2Int size);

    /// Tells the engine whether the window has the focus. On a change, calls `OnAppFocus` of all active and enabled components. When the focus is
    /// lost, also cancels all touches, releases all keys and saves the `Preferences`.
    void SetFocus(bool hasFocus);
    /// Tells the engine whether the app is paused, for example because its window is hidden. On a change, calls `OnAppPaused` of all active and
    /// enabled components. During the pause all sounds are muted and nothing is drawn, but frames and game time go on. When the pause begins, also
    /// saves the `Preferences`.
    void SetPaused(bool isPaused);

private:
    void Frame();
    void TakeWindowEvents();

    EngineSettings settings_;
    bool quits_ = false;
    double lastFrame_ = 0;
    bool hasFocus_ = false;
    bool isPaused_ = false;
    struct Services;
    std::unique_ptr<Services> services_;
};

}  // namespace engine
