// Touches, mouse and wheel as the game sees them: sampled once a frame. Places are pixels from the lower left corner.
//
// A press and its release are never seen in one frame, however fast they were: the release waits for the next.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Resting, Ended, Cancelled };

struct Touch {
    int finger = 0;
    Vector2 position, movement;  ///< since the last frame
    TouchPhase phase = TouchPhase::Began;
};

class Input {
public:
    static const std::vector<Touch>& Touches();
    static bool IsTouchSupported();

    /// False until one has moved, clicked or turned its wheel: a phone has none.
    static bool HasMouse();
    static Vector2 MousePosition();
    static bool IsMouseDown(int button);  ///< 0 left, 1 right, 2 middle
    static bool WasMousePressed(int button);
    static bool WasMouseReleased(int button);
    static Vector2 Wheel();

    /// On-screen keyboard and tilt: not there by default; tests put something in their place.
    struct Extras {
        std::function<bool()> isKeyboardVisible;
        std::function<float()> keyboardHeight;
        std::function<Vector3()> tilt;  ///< empty: not supported
    };
    static Extras& GetExtras();

    // --- What happened, by the window or by a test; it counts from the next `Sample` ---
    static void FeedTouch(int finger, TouchPhase phase, Vector2 position);
    static void FeedMouse(Vector2 position);
    static void FeedMouseButton(int button, bool isDown);
    static void FeedWheel(Vector2 amount);
    /// Lifts every finger and button, as when the window loses focus.
    static void CancelAll();

    /// By the engine, once a frame.
    static void Sample();
    static void Reset();
};

}  // namespace engine
