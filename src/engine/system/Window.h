// The game's window and its OpenGL ES context. With SDL_VIDEODRIVER=offscreen it needs no display.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/base/Math.h"

namespace engine {

class Window {
public:
    /// Throws std::runtime_error, in a sentence for the player, when there is no display or no OpenGL ES 3.0.
    Window(const std::string& title, Vector2Int designSize);
    ~Window();

    /// Pixels that can be drawn to.
    Vector2Int Size() const;
    void Resize(Vector2Int points);
    void Show();  ///< what was drawn since the last call

    struct Changes {
        bool isClosed = false;
        std::optional<bool> hasFocus, isHidden;  ///< as they are now, if they changed
    };
    /// Hands touches, mouse and wheel to `Input`, in places of the screen: it stands in the middle of a window that is larger.
    Changes TakeEvents();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
