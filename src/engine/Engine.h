// The engine: owns every service, and runs the frame.
//
// One exists at a time. The same engine runs in a window, offscreen, or without any renderer, by the machine's clock
// (`RunFrame`) or by a test's hand (`Step`).
#pragma once

#include <limits>
#include <memory>
#include <string>

#include "engine/base/Color.h"
#include "engine/base/Math.h"

namespace engine {

struct EngineSettings {
    std::string contentFolder;
    std::string dataFolder;
    std::string title = "Vantorel";
    Vector2Int screen{1080, 1920};
    /// The shapes, width by height, that the game can fill. In any other window its picture stands in the middle, on this colour.
    float slimmest = 0, widest = std::numeric_limits<float>::infinity();
    Color frame{0, 0, 0, 1};
    /// A window with its graphics device; with SDL_VIDEODRIVER=offscreen it needs no display. Off: everything is computed,
    /// only the device is left out.
    bool window = false;
    bool sound = false;     ///< off: sounds run silently in their real length
};

class Engine {
public:
    explicit Engine(EngineSettings settings);
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();
    static bool Exists();
    const EngineSettings& Settings() const { return settings_; }

    /// One frame by the machine's clock; false once the app should end.
    bool RunFrame();
    /// One frame of exactly this length, scaled and unscaled time alike.
    void Step(float seconds);
    /// Off: time goes on unseen. For players by script, who look now and then.
    bool drawsFrames = true;
    /// At the end of the current frame.
    void Quit() { quits_ = true; }

    /// As if the player had dragged its edge. Offscreen no side can be longer than at the start.
    void ResizeWindow(Vector2Int size);

    /// By the window, or by a test. Components are told on a change only, never at the start.
    void SetFocus(bool hasFocus);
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
