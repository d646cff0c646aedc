// The one touch that aims: where a finger or the mouse is on the field.
//
// Each kind lasts a whole frame, and `Up` exactly one: a tap shorter than a frame gives `Start`, then `Up` in the next. A press
// that begins on something that takes clicks or drags makes no gesture.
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
    bool isStray = false;  ///< counts only as a drag. Of a press that closes something this is known from its second frame on

    /// Null when nobody touches the field.
    static const Gesture* Current();
    /// Phase of the frame, after the event system.
    static void Update();
    static void Reset();
};

/// A part of the world that is told when the gesture enters and leaves it; lifting inside is an exit with kind `Up`.
class GestureRegion final : public Component {
public:
    Rect area;  ///< in the object's own space, seen through the main camera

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
