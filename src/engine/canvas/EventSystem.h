// Turns fingers, buttons and the wheel into events for components. One per app.
//
// Every enabled raycaster is asked what lies under a pointer; what is drawn on top takes the touch.
#pragma once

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
    /// Ends all drags and presses without a click.
    void LoseFocus();

    std::vector<RaycastHit> RaycastAll(const PointerEvent& pointer) const;

    Object* Selected() const { return selected_.Get(); }
    void Select(Object* object);
    void Submit() { SendSelected(EventKind::Submit); }
    void CancelSelected() { SendSelected(EventKind::Cancel); }
    void Move(MoveDirection direction);

    /// The nearest object at or above this one that takes the kind; null when there is none.
    static Object* TakerOf(Object* object, EventKind kind);
    /// To all components of exactly this object that take the kind. False when none does.
    static bool Send(Object* object, EventKind kind, EventData& event);
    /// To the nearest taker; returns it.
    static Object* SendUp(Object* object, EventKind kind, EventData& event);

    const PointerEvent* FindPointer(int pointer) const;

    void Add(Raycaster& raycaster) { raycasters_.push_back(&raycaster); }
    void Remove(Raycaster& raycaster) { std::erase(raycasters_, &raycaster); }

private:
    void UpdatePointer(PointerEvent& event, Vector2 position, bool isDown, bool isLifted, bool wasCancelled);
    void Hover(PointerEvent& event, Object* object);
    void Press(PointerEvent& event);
    void DragOn(PointerEvent& event);
    void Release(PointerEvent& event, bool canClick);
    void SendSelected(EventKind kind);

    std::vector<Raycaster*> raycasters_;
    std::map<int, PointerEvent> pointers_;
    Ref<Object> selected_;
};

}  // namespace engine
