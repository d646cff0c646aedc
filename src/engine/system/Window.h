// The game's window and its OpenGL ES context. Also passes the player's input on to the engine. With SDL_VIDEODRIVER=offscreen it needs no display.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Math.h"

namespace engine {

class Window {
public:
    /// Opens the window, with the file icon.png of the content folder as its icon. Throws std::runtime_error, with a message for the player, if there
    /// is no display or no OpenGL ES 3.0.
    Window(const std::string& title, Vector2Int designSize);
    ~Window();

    /// The size of the drawable area in pixels.
    Vector2Int Size() const;
    void Resize(Vector2Int points);  ///< in the desktop's points; on some screens a point has several pixels
    void Show();  ///< shows on the screen what was drawn since the last call

    /// What has happened to the window since the last `TakeEvents`.
    struct Changes {
        bool isClosed = false;
        std::optional<bool> hasFocus, isHidden;  ///< the new state; empty if it hasn't changed
    };
    /// Passes new touches, keys and texts on to `Input`, `Keyboard` and `TextInput`, and returns what has happened to the window itself. Positions
    /// are counted from the lower left corner of the `Screen`, which may be smaller than the window.
    Changes TakeEvents();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
