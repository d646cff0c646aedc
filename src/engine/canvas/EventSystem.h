// Turns fingers, mouse and keys into events for components. One exists per app.
//
// Every enabled raycaster reports what lies under a pointer; the object that is drawn on top gets the events. The result is kept until the pointer,
// a camera, or something that can be hit (`MarkHitsChanged`) has changed. Components receive events as `EventTaker`s: see PointerEvent.h.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"

namespace engine {

struct Touch;

/// Reports what lies under a pointer.
class Raycaster : public Component {
public:
    /// Appends what lies under the pointer to `hits`.
    virtual void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) = 0;
    /// The camera that converts screen points for this raycaster; null: none is needed, as for overlays.
    virtual Camera* EventCamera() const { return nullptr; }
    /// Hits are first compared by this, and the higher one wins. Overlays return their place in the drawing order.
    virtual int RenderPriority() const { return INT32_MIN; }
    /// Compared when `RenderPriority` is equal; the higher one wins.
    virtual int SortPriority() const { return INT32_MIN; }
    /// If true, a press on an object that this raycaster reports begins no `Gesture`, even if no component takes the press.
    virtual bool HoldsPresses() const { return false; }

    void OnEnabled() override;
    void OnDisabled() override;
};

class EventSystem {
public:
    EventSystem();
    ~EventSystem();
    static EventSystem& Get();

    /// Called by the engine in each frame, after the input was sampled.
    void Update();
    /// If set, this is called in each frame with a function that sends all events of that frame, and has to call it. A game can thus save
    /// everything that a tap changes in one go.
    std::function<void(const std::function<void()>&)> around;
    /// Forgets all presses and drags, since the app has lost the focus. Components get neither `Release` nor `EndDrag`: one that is being
    /// dragged has to end that in `OnAppFocus`.
    void LoseFocus();
    /// To be called when something that can be hit was moved, added, removed or switched: pointers that rest are then tested again.
    void MarkHitsChanged() { ++changes_; }

    std::vector<RaycastHit> RaycastAll(const PointerEvent& pointer) const;

    Object* Selected() const { return selected_.Get(); }
    /// Selects an object; null: none. `event` is what caused this: it's passed on to the object that is selected, and to the one before.
    void Select(Object* object, EventData* event = nullptr);
    // These send an event to the selected object.
    void Submit() { SendSelected(EventKind::Submit); }
    void CancelSelected() { SendSelected(EventKind::Cancel); }
    void Move(MoveDirection direction);

    /// Returns the nearest object, from this one upwards, that has a component taking this kind of event; null if there is none.
    static Object* TakerOf(Object* object, EventKind kind);
    /// Sends an event to those components of exactly this object that take its kind, until one sets `isUsed`. Returns false if none takes it.
    static bool Send(Object* object, EventKind kind, EventData& event);
    /// Sends an event to the nearest object that takes it (`TakerOf`). Returns that object; null if there is none, or if
    /// the event has destroyed it.
    static Object* SendUp(Object* object, EventKind kind, EventData& event);

    /// `pointer`: as in `PointerEvent`. Returns null if that finger or button has not been seen yet.
    const PointerEvent* FindPointer(int pointer) const;
    /// Returns whether a press at this place and at this moment would be the second tap of a double tap.
    bool IsSecondHalf(Vector2 position) const { return IsSoonAfter(lastTap_.moment, lastTap_.position, position); }

    /// To be called when the press that has just begun at this place closes something, such as a bubble. This press, and the second one of a
    /// double tap, then count as taps only for a button under them, not on the field. A drag that begins with them works as ever.
    void Spend(Vector2 position);

    void Add(Raycaster& raycaster);
    void Remove(Raycaster& raycaster);

private:
    struct Pointer {
        PointerEvent event;
        uint64_t seen = 0;  ///< `StateOfThings` at its last raycast
    };
    /// What happens to a pointer in this frame.
    struct Change {
        bool isDown = false, isLifted = false, wasCancelled = false;
    };
    struct Tap {
        Ref<Object> target;
        Vector2 position;
        double moment = 0, latest = 0;  ///< of quick taps on one button, the first and the last; unscaled seconds
    };
    /// Returns whether a press at `position` would follow a tap, at this moment and place, closely enough for a double tap.
    static bool IsSoonAfter(double tap, Vector2 place, Vector2 position);
    void FollowAll();
    void FollowKeys();
    Pointer& GetPointer(int id);
    /// Returns a number that changes whenever a raycast could have another result.
    uint64_t StateOfThings() const;
    void UpdateMouse();
    /// Moves the pointer and finds what lies under it.
    void Aim(Pointer& pointer, Vector2 position, const Change& change);
    void Follow(PointerEvent& event, const Change& change);
    void Hover(PointerEvent& event, Object* object);
    /// Returns whether a press is the second tap of a double tap whose first tap has closed or opened something. Such a press would hit what
    /// was covered, or what the player has not seen yet, so it taps nothing; it can still begin a drag. A press on one of the two buttons that
    /// were tapped last is always meant, as when the player claims one reward after the other.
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
    Ref<Object> tappedBefore_;  ///< the button that was tapped before that of `lastTap_`
    uint64_t changes_ = 1;
};

}  // namespace engine
