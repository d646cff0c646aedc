// What the event system tells components about fingers, buttons and the wheel.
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
    float distance = 0;  ///< from the camera
    int index = 0;       ///< in the order in which hits were reported
    int depth = 0;       ///< place in its canvas's drawing order
    int sortingLayer = 0, order = 0;
    int renderOrder = 0;  ///< place of its canvas among all canvases, `Canvas::RenderOrder`
    Vector3 worldPosition, worldNormal;
    Vector2 screenPosition;
    int display = 0;
};

/// Base of all event data. Selection, submit and cancel carry nothing more.
struct EventData {
    virtual ~EventData() = default;
    bool isUsed = false;  ///< set by a component that has handled the event: no further one gets it. Reset before each kind of event
};

struct AxisEvent : EventData {
    MoveDirection direction = MoveDirection::None;
};

/// The state of one finger or mouse button. It's updated in place from frame to frame, and may be read at any time.
struct PointerEvent : EventData {
    int pointer = 0;  ///< number of the finger; -1, -2, -3 for the left, right and middle mouse button
    PointerButton button = PointerButton::Left;
    Vector2 position, delta, scroll;  ///< `delta` is the movement since the last frame
    Vector2 pressPosition;
    bool usesDragThreshold = true;  ///< may be switched off in `PotentialDrag`: then the drag begins with the first movement
    bool isDragging = false;
    bool isPressed = false;
    bool isSecondHalf = false;  ///< this press is the second one of a double tap
    bool isStray = false;  ///< this press clicks nothing, see `EventSystem::IsStray`
    bool isSpent = false;  ///< this press has closed something and can only click a button, see `EventSystem::Spend`
    Ref<Object> entered, pressed, dragged;
    Ref<Object> clickTarget;
    RaycastHit hit, pressHit;
    std::vector<Ref<Object>> hovered;  ///< the hit object and its ancestors

    Camera* PressCamera() const;
    Camera* EnterCamera() const;
};

/// A component that takes some kinds of events. An event goes to the nearest object at or above the hit that has an active and
/// enabled component taking its kind.
class EventTaker {
public:
    virtual ~EventTaker() = default;
    virtual bool Takes(EventKind kind) const = 0;
    virtual void OnEvent(EventKind kind, EventData& event) = 0;
};

/// A component that can refuse hits on its object and everything below it, as masks and round shapes do.
class RaycastFilter {
public:
    virtual ~RaycastFilter() = default;
    virtual bool IsPointValid(Vector2 screen, const Camera* camera) const = 0;
};

}  // namespace engine
