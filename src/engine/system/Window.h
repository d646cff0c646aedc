// The game's window and its OpenGL ES context. With SDL_VIDEODRIVER=offscreen it needs no display.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Math.h"

namespace engine {

class Window {
public:
    /// Throws std::runtime_error, with a message for the player, if there is no display or no OpenGL ES 3.0.
    Window(const std::string& title, Vector2Int designSize);
    ~Window();

    /// The size of the drawable area in pixels.
    Vector2Int Size() const;
    void Resize(Vector2Int points);  ///< in points of the desktop, which may have several pixels
    void Show();  ///< brings to the screen what was drawn since the last call

    struct Changes {
        bool isClosed = false;
        std::optional<bool> hasFocus, isHidden;  ///< the new value; empty if it hasn't changed
    };
    /// Reports the events since the last call to `Input`, `Keyboard` and `TextInput`, and returns the changes of the window itself. Converts
    /// positions to those of the `Screen`, which lies in the middle if the window is larger.
    Changes TakeEvents();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
