// The engine: starts and ends all engine services (window, scenes, input, sound, assets), and runs the frames.
//
// A program creates one `Engine` at its start and calls `RunFrame` until that returns false. Tests call `Step` instead, which advances
// the time by a given length. Only one engine may exist at a time. What happens in a frame, and in which order: `Engine::Frame`.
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
    Vector2Int screen{1080, 1920};  ///< size of the window in pixels; if the desktop is too small for it, it opens smaller in the same shape
    /// The smallest and the largest width / height that the game can fill. In a window outside of this range the game is shown in the
    /// middle, with bars of the colour `frame` beside it.
    float slimmest = 0, widest = std::numeric_limits<float>::infinity();
    Color frame{0, 0, 0, 1};
    /// True opens a window with a graphics device; with SDL_VIDEODRIVER=offscreen that needs no display. False draws nothing, while
    /// everything else runs as usual.
    bool window = false;
    bool sound = false;     ///< false: sounds can't be heard, but last as long as they would
};

class Engine {
public:
    explicit Engine(EngineSettings settings);
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();
    static bool Exists();
    const EngineSettings& Settings() const { return settings_; }

    /// Runs one frame. The game advances by the real time since the last frame, at most `Time::LONGEST_FRAME`. Then sleeps to keep the
    /// target frame rate. Returns false once the program should end.
    bool RunFrame();
    /// Runs one frame of exactly this length in unscaled time. For tests and scripts.
    void Step(float seconds);
    /// Set it to false to run frames without drawing them, which is faster. For scripts that look at few of the frames.
    bool drawsFrames = true;
    /// Ends the program after the current frame: `RunFrame` returns false.
    void Quit() { quits_ = true; }

    /// Resizes the window, as if the player had dragged its edge. Offscreen no side can become longer than it was at the start.
    void ResizeWindow(Vector2Int size);

    /// Tells the engine that the window has got or lost the focus. A change calls `OnAppFocus` of the components. Tests call it, too.
    void SetFocus(bool hasFocus);
    /// Tells the engine that the app was paused or goes on, as when its window is hidden. A change calls `OnAppPaused` of the components.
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
