// Input: touches, mouse and mouse wheel. Everything here changes once per frame. Positions are pixels from the screen's lower left corner.
//
// Even if a press and its release happen within one frame, no frame shows both: the release is reported in the next one.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Resting, Ended, Cancelled };

struct Touch {
    int finger = 0;
    Vector2 position, movement;  ///< in pixels from the screen's lower left corner; `movement` is the change since the last frame
    TouchPhase phase = TouchPhase::Began;
};

class Input {
public:
    static const std::vector<Touch>& Touches();
    static bool IsTouchSupported();

    /// True once a mouse has moved, clicked or turned its wheel. So it stays false on a phone without a mouse.
    static bool HasMouse();
    static Vector2 MousePosition();
    static bool IsMouseDown(int button);  ///< `button` is 0 for left, 1 for right, 2 for middle
    static bool WasMousePressed(int button);
    static bool WasMouseReleased(int button);
    static Vector2 Wheel();

    /// Functions for the on-screen keyboard and the tilt of the device. Empty unless a platform or a test sets them.
    struct Extras {
        std::function<bool()> isKeyboardVisible;
        std::function<float()> keyboardHeight;
        std::function<Vector3()> tilt;  ///< returns the direction of gravity, as a tilt sensor measures it; only tests set it
    };
    static Extras& GetExtras();

    // --- Reporting events: called by the window and by tests, effective from the next `Sample` on ---
    static void FeedTouch(int finger, TouchPhase phase, Vector2 position);
    static void FeedMouse(Vector2 position);
    static void FeedMouseButton(int button, bool isDown);
    static void FeedWheel(Vector2 amount);
    /// Cancels all touches and releases all mouse buttons. Called when the window loses the focus.
    static void CancelAll();

    /// Called by the engine once per frame: makes the reported touches and mouse events visible to the game. A tap that began and ended since the
    /// last frame is spread over two frames.
    static void Sample();
    static void Reset();
};

}  // namespace engine
