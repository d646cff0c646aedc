// A touch on the field, by a finger or the mouse: what the player aims with. There is at most one at a time.
//
// It has the kind `Start` for one frame, then `Held`, and at the end `Up` for one frame. A tap that is shorter than a frame is `Start` in one frame
// and `Up` in the next. A press on something that takes clicks or drags begins no gesture.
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
    int finger = 0;    ///< the mouse is finger 0
    bool isStray = false;  ///< counts as a drag but not as a tap. If the press closes something, this is set from its second frame on

    /// Returns null if nobody touches the field.
    static const Gesture* Current();
    /// Called by the engine in each frame, after the event system.
    static void Update();
    static void Reset();
};

/// A rectangle in the world that raises a signal when the gesture enters or leaves it. If the finger is lifted inside, `onExit` gets the kind `Up`.
class GestureRegion final : public Component {
public:
    Rect area;  ///< in the object's local space; touches are converted by the main camera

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
