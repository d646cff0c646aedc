// Turns fingers, buttons, the wheel and keys into events for components. One per app.
//
// Every enabled raycaster is asked what lies under a pointer; what is drawn on top takes the touch. While a pointer and everything
// under it rest, nobody is asked again.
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
    /// Appends its hits.
    virtual void Raycast(const PointerEvent& pointer, std::vector<RaycastHit>& hits) = 0;
    virtual Camera* EventCamera() const { return nullptr; }
    /// Higher ones win before anything else is compared: for overlays, their place in the order of drawing.
    virtual int RenderPriority() const { return INT32_MIN; }
    virtual int SortPriority() const { return INT32_MIN; }
    /// On: a press on what it reports begins no gesture on the field, whether or not anybody takes it.
    virtual bool HoldsPresses() const { return false; }

    void OnEnabled() override;
    void OnDisabled() override;
};

class EventSystem {
public:
    EventSystem();
    ~EventSystem();
    static EventSystem& Get();

    /// Phase of the frame, after the input was sampled.
    void Update();
    /// All that the events of a frame do happens within this, if somebody has set it: who saves a game can save it as one.
    std::function<void(const std::function<void()>&)> around;
    /// Forgets all drags and presses without a word. Who is in the middle of one ends it by `OnAppFocus`.
    void LoseFocus();
    /// Something moved, came or went, or can be hit now and could not before: resting pointers look again.
    void HitsChanged() { ++changes_; }

    std::vector<RaycastHit> RaycastAll(const PointerEvent& pointer) const;

    Object* Selected() const { return selected_.Get(); }
    /// `event`: what made it, handed on to who is selected and deselected.
    void Select(Object* object, EventData* event = nullptr);
    void Submit() { SendSelected(EventKind::Submit); }
    void CancelSelected() { SendSelected(EventKind::Cancel); }
    void Move(MoveDirection direction);

    /// The nearest object at or above this one that takes the kind; null when there is none.
    static Object* TakerOf(Object* object, EventKind kind);
    /// To the components of exactly this object that take the kind, until one has used it. False when none does.
    static bool Send(Object* object, EventKind kind, EventData& event);
    /// To the nearest taker; returns it.
    static Object* SendUp(Object* object, EventKind kind, EventData& event);

    const PointerEvent* FindPointer(int pointer) const;
    /// A press there and now would be the second half of a double tap.
    bool IsSecondHalf(Vector2 position) const { return IsSoonAfter(lastTap_.moment, lastTap_.position, position); }

    /// The press that has just begun there closes something. That is all it does as a tap, and so does the second half of a double tap: only a
    /// button that it falls on is meant, and hears it. Who drags means the drag.
    void Spend(Vector2 position);

    void Add(Raycaster& raycaster);
    void Remove(Raycaster& raycaster);

private:
    struct Pointer {
        PointerEvent event;
        uint64_t seen = 0;  ///< the state of things when it was last aimed
    };
    /// What a pointer does in this frame.
    struct Change {
        bool isDown = false, isLifted = false, wasCancelled = false;
    };
    struct Tap {
        Ref<Object> target;
        Vector2 position;
        double moment = 0, latest = 0;  ///< the first and the last of quick taps on one button
    };
    static bool IsSoonAfter(double tap, Vector2 place, Vector2 position);
    void FollowAll();
    void FollowKeys();
    Pointer& GetPointer(int id);
    uint64_t StateOfThings() const;
    void UpdateMouse();
    /// Moves the pointer and finds what lies under it.
    void Aim(Pointer& pointer, Vector2 position, const Change& change);
    void Follow(PointerEvent& event, const Change& change);
    void Hover(PointerEvent& event, Object* object);
    /// The second half of a double tap whose first has closed or opened something: it would fall on what lay behind, or on what nobody has
    /// seen yet. Who goes on with the button that he tapped before, as when claiming one reward after the other, means it; so does who drags.
    bool IsStray(const PointerEvent& event) const;
    void Press(PointerEvent& event);
    void DragOn(PointerEvent& event);
    void Release(PointerEvent& event, bool canClick);
    /// True when a taker has used it.
    bool SendSelected(EventKind kind);

    std::vector<Raycaster*> raycasters_;
    std::map<int, Pointer> pointers_;
    Ref<Object> selected_;
    Tap lastTap_, lastSpent_;
    Ref<Object> tappedBefore_;
    uint64_t changes_ = 1;
};

}  // namespace engine
