// The events that components get from fingers, the mouse and keys: their kinds, their data, and the interface for receiving them (`EventTaker`).
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

class Camera;
class Object;
class Raycaster;

enum class EventKind {
    Press,
    Release,
    Click,
    Enter,
    Exit,
    PotentialDrag,
    BeginDrag,
    Drag,
    EndDrag,
    Scroll,
    Move,
    Submit,
    Cancel,
    Select,
    Deselect,
    UpdateSelected,
};
ENUM_NAMES(EventKind, Press, Release, Click, Enter, Exit, PotentialDrag, BeginDrag, Drag, EndDrag, Scroll, Move, Submit, Cancel, Select, Deselect,
           UpdateSelected)

enum class PointerButton { Left, Right, Middle };
enum class MoveDirection { Left, Up, Right, Down, None };

struct RaycastHit {
    Ref<Object> object;
    Ref<Raycaster> raycaster;
    float distance = 0;  ///< distance between the camera and the hit object; 0 if the raycaster doesn't measure it
    int index = 0;  ///< index among all hits, in the order in which raycasters reported them
    int depth = 0;  ///< the object's index in the drawing order of its canvas
    int sortingLayer = 0, order = 0;
    int renderOrder = 0;  ///< index of the object's canvas in the drawing order of all canvases
    Vector3 worldPosition, worldNormal;
    Vector2 screenPosition;
    int display = 0;
};

/// Base of the data that components get with an event. Events without a pointer or a direction, such as `Submit`, have only this.
struct EventData {
    virtual ~EventData() = default;
    bool isUsed = false;  ///< a component sets this to true when it has handled the event: the object's further components don't get it then
};

struct AxisEvent : EventData {
    MoveDirection direction = MoveDirection::None;
};

/// The state of one finger or mouse button. It's updated in place from frame to frame, and may be read at any time.
struct PointerEvent : EventData {
    int pointer = 0;  ///< number of the finger; -1, -2, -3 for the left, right and middle mouse button
    PointerButton button = PointerButton::Left;
    /// `position`: pixels from the lower left corner; `delta`: pixels moved since the last frame; `scroll`: steps of the mouse wheel in this frame.
    Vector2 position, delta, scroll;
    Vector2 pressPosition;
    bool usesDragThreshold = true;  ///< whether a drag begins only after some distance; a component may clear this when it gets `PotentialDrag`
    bool isDragging = false;
    bool isPressed = false;
    bool isSecondHalf = false;  ///< whether the current press makes a double tap with the last click
    /// True if the current press must not click: it's an accidental second tap, after the first one has opened or closed something.
    bool isStray = false;
    /// True if the current press, or one right before it at the same place, has closed something, such as a speech bubble. The current press can
    /// still click a button, but doesn't count as a tap on the field.
    bool isSpent = false;
    Ref<Object> entered, pressed, dragged;
    Ref<Object> clickTarget;
    RaycastHit hit, pressHit;
    std::vector<Ref<Object>> hovered;  ///< the object under the pointer and all its ancestors

    Camera* PressCamera() const;
    Camera* EnterCamera() const;
};

/// Interface of components that receive events. If the hit object has no component that takes an event, the nearest ancestor that has one gets it.
/// `Enter` and `Exit` go to the hit object and all its ancestors.
class EventTaker {
public:
    virtual ~EventTaker() = default;
    virtual bool Takes(EventKind kind) const = 0;
    virtual void OnEvent(EventKind kind, EventData& event) = 0;
};

}  // namespace engine
