// A touch on the game's field, by a finger or the mouse, with which the player aims. There is at most one at a time.
//
// It has the kind `Start` for one frame, then `Held`, and at the end `Up` for one frame. A tap that is shorter than a frame is `Start` in one frame
// and `Up` in the next. A press on a widget of the UI framework, or on another object that takes clicks or drags, begins no gesture.
#pragma once

#include <optional>

#include "engine/base/Math.h"
#include "engine/base/Signal.h"
#include "engine/scene/Component.h"

namespace engine {

enum class GestureKind { Start, Held, Up };
ENUM_NAMES(GestureKind, Start, Held, Up)

struct Gesture {
    GestureKind kind = GestureKind::Start;
    Vector2 position;  ///< pixels from the lower left corner
    int finger = 0;  ///< number of the finger; 0 for the mouse
    /// True if the player can aim with this touch, but it must not count as a tap: it has closed something, or is an accidental second tap. May still
    /// be false in the first frame, so check it again later.
    bool isStray = false;

    /// Returns the current touch, by a finger or the left mouse button, that began where no widget takes it; null if there is none.
    static const Gesture* Current();
    /// Updates the current gesture. Called by the engine in each frame, after the event system.
    static void Update();
    static void Reset();
};

/// A rectangle in the world that raises a signal when the player's `Gesture` enters or leaves it. If the finger is lifted inside, `onExit` is raised
/// with a gesture of the kind `Up`.
class GestureRegion final : public Component {
public:
    Rect area;  ///< the rectangle, in the object's local space

    Signal<const Gesture&> onEnter, onExit;
    bool IsInside() const { return isInside_; }

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(area)

private:
    friend struct Gesture;
    void Follow(const Gesture* gesture);
    bool isInside_ = false;
};

}  // namespace engine
