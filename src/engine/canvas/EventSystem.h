// Turns input from fingers, the mouse and keys into events for components. One event system exists per app.
//
// To receive events, a component implements `EventTaker` (PointerEvent.h). Keys go to the selected object. Presses, clicks and drags go to the
// topmost object under the pointer (a finger or the mouse) or, if that doesn't take them, to its nearest ancestor that does.
//
// Raycasters are components that find the objects under a pointer. The result is kept until the pointer, a camera, or something that can be hit
// (`MarkHitsChanged`) has changed.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"

namespace engine {

struct Touch;

/// Base of components that find out which objects lie under a pointer, that is, a finger or the mouse.
class Raycaster : public Component {
public:
    /// Appends a hit to `hits` if an object lies under the pointer. If several do, reporting the topmost one is enough.
    virtual void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) = 0;
    /// Returns the camera that converts screen points for this raycaster; null if none is needed, as for overlay canvases.
    virtual Camera* EventCamera() const { return nullptr; }
    /// If several raycasters report hits, the raycaster with the highest priority wins. Overlay canvases return their index in the drawing order.
    virtual int RenderPriority() const { return INT32_MIN; }
    /// Decides between hits of raycasters with equal `RenderPriority`: the higher value wins.
    virtual int SortPriority() const { return INT32_MIN; }
    /// Returns true if a press on any of this raycaster's objects prevents aiming on the field (`Gesture`). If false, only a press on an object that
    /// takes clicks or drags prevents aiming.
    virtual bool HoldsPresses() const { return false; }

    void OnEnabled() override;
    void OnDisabled() override;
};

class EventSystem {
public:
    EventSystem();
    ~EventSystem();
    static EventSystem& Get();

    /// Sends all events of this frame to the components. Called by the engine in each frame, after the input was sampled.
    void Update();
    /// A hook around the sending of events, for example to save everything that a tap changes in one go. If set, it's called in each frame, and must
    /// call the function that it gets, which sends the events.
    std::function<void(const std::function<void()>&)> around;
    /// Forgets all presses and drags. Called when the app loses the focus. Components get neither `Release` nor `EndDrag`: a component that is
    /// being dragged has to end the drag in its `OnAppFocus`.
    void LoseFocus();
    /// Makes the event system test again which objects lie under resting pointers. Call it when an object that can be touched was moved, added,
    /// removed, enabled or disabled.
    void MarkHitsChanged() { ++changes_; }

    std::vector<RaycastHit> RaycastAll(const PointerEvent& pointer) const;

    Object* Selected() const { return selected_.Get(); }
    /// Selects the object that gets key events; null: none. `event`, if given, is the event that has caused this: it's passed on with `Deselect` to
    /// the object selected before, and with `Select` to the new one.
    void Select(Object* object, EventData* event = nullptr);
    // `Submit`, `CancelSelected` and `Move` send an event to the selected object, as keys do.
    void Submit() { SendSelected(EventKind::Submit); }
    void CancelSelected() { SendSelected(EventKind::Cancel); }
    void Move(MoveDirection direction);

    /// Returns `object` or its nearest ancestor that has a component taking this kind of event; null if there is none.
    static Object* TakerOf(Object* object, EventKind kind);
    /// Sends an event to the components of `object` that take its kind, one after the other until one sets `isUsed`. Doesn't try the object's
    /// ancestors. Returns false if no component takes it.
    static bool Send(Object* object, EventKind kind, EventData& event);
    /// Sends an event to `object` or its nearest ancestor that takes this kind. Returns the object that got it; null if there is none, or if the
    /// event has destroyed it.
    static Object* SendUp(Object* object, EventKind kind, EventData& event);

    /// Returns the state of a finger (0 and up) or a mouse button (-1 left, -2 right, -3 middle); null if it has not been used yet.
    const PointerEvent* FindPointer(int pointer) const;
    /// Returns whether a press at this position now would be the second tap of a double tap. The first tap must have clicked an object.
    bool IsSecondHalf(Vector2 position) const { return IsSoonAfter(lastTap_.moment, lastTap_.position, position); }

    /// Tells the event system that a press has closed something, such as a speech bubble. Then neither this press nor a second one right after it
    /// counts as a tap on the field. Both can still click buttons. `position`: where the press began.
    void Spend(Vector2 position);

    void Add(Raycaster& raycaster);
    void Remove(Raycaster& raycaster);

private:
    struct Pointer {
        PointerEvent event;
        uint64_t seen = 0;  ///< the change counter (`StateOfThings`) at this pointer's last hit test
    };
    /// Whether a finger or mouse button was pressed, lifted or cancelled in this frame.
    struct Change {
        bool isDown = false, isLifted = false, wasCancelled = false;
    };
    struct Tap {
        Ref<Object> target;
        Vector2 position;
        /// When the first and the last of several quick taps on one button happened, in unscaled seconds. `latest` also counts the taps that go on
        /// after the button has disappeared.
        double moment = 0, latest = 0;
    };
    /// Returns whether a press at `position` now would make a double tap with an earlier tap, which happened at the time `tap` at the position
    /// `place`.
    static bool IsSoonAfter(double tap, Vector2 place, Vector2 position);
    void FollowAll();
    void FollowKeys();
    Pointer& GetPointer(int id);
    /// Returns a change counter: a number that changes whenever other objects could lie under a resting pointer. While it stays the same, no new hit
    /// test is needed.
    uint64_t StateOfThings() const;
    void UpdateMouse();
    /// Moves the pointer to `position` and finds the object under it.
    void Aim(Pointer& pointer, Vector2 position, const Change& change);
    void Follow(PointerEvent& event, const Change& change);
    void Hover(PointerEvent& event, Object* object);
    /// Returns whether a press is an accidental second tap, which must not click: the first tap has opened or closed something, so the second one
    /// would hit what the player didn't aim at. Never true on the two buttons that were clicked last, since the player may claim one reward after the
    /// other.
    bool IsStray(const PointerEvent& event) const;
    void Press(PointerEvent& event);
    void DragOn(PointerEvent& event);
    void Release(PointerEvent& event, bool canClick);
    /// Sends an event to the selected object. Returns whether a component has used it.
    bool SendSelected(EventKind kind);

    std::vector<Raycaster*> raycasters_;
    std::map<int, Pointer> pointers_;
    Ref<Object> selected_;
    Tap lastTap_, lastSpent_;
    Ref<Object> tappedBefore_;  ///< the button tapped before the last one (`lastTap_`); quick taps on these two always count
    uint64_t changes_ = 1;
};

}  // namespace engine
