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
    float distance = 0;
    int index = 0;
    int depth = 0;
    int sortingLayer = 0, order = 0;
    int renderOrder = 0;  ///< place of its canvas among all, `Canvas::RenderOrder`
    Vector3 worldPosition, worldNormal;
    Vector2 screenPosition;
    int display = 0;
};

/// The base of all records: selection, submit and cancel have no more.
struct EventData {
    virtual ~EventData() = default;
    bool isUsed = false;  ///< by a taker: no further component hears of it. Counts for one kind of event
};

struct AxisEvent : EventData {
    MoveDirection direction = MoveDirection::None;
};

/// One for each finger and mouse button, updated in place for the whole gesture and still readable frames later.
struct PointerEvent : EventData {
    int pointer = 0;  ///< the finger; -1, -2, -3 for the mouse buttons
    PointerButton button = PointerButton::Left;
    Vector2 position, delta, scroll;
    Vector2 pressPosition;
    bool usesDragThreshold = true;
    bool isDragging = false;
    bool isPressed = false;
    bool isSecondHalf = false;  ///< this press is, of a double tap
    bool isStray = false;  ///< this press taps nothing, `EventSystem::IsStray`
    bool isSpent = false;  ///< this press taps nothing but a button, `EventSystem::Spend`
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

/// May refuse hits on its object and below: masks, round shapes.
class RaycastFilter {
public:
    virtual ~RaycastFilter() = default;
    virtual bool IsPointValid(Vector2 screen, const Camera* camera) const = 0;
};

}  // namespace engine
