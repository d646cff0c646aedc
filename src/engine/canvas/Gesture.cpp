#include "engine/canvas/Gesture.h"

#include "engine/canvas/EventSystem.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Object.h"
#include "engine/system/Input.h"
#include "engine/system/Screen.h"

namespace engine {

REGISTER_COMPONENT(GestureRegion)

namespace {

std::optional<Gesture> gesture;
int followed = 0;  // the number that the event system gives to the pointer that makes the gesture
std::vector<GestureRegion*> regions;

struct Pointer {
    int id, finger;
    Vector2 position;
    bool isBeginning, isEnding;
};

std::vector<Pointer> Pointers() {
    std::vector<Pointer> pointers;
    for (const Touch& touch : Input::Touches())
        pointers.push_back({touch.finger, touch.finger, touch.position, touch.phase == TouchPhase::Began,
                            touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled});
    if (Input::IsMouseDown(0) || Input::WasMouseReleased(0))
        pointers.push_back({-1, 0, Input::MousePosition(), Input::WasMousePressed(0), Input::WasMouseReleased(0)});
    return pointers;
}

/// Returns whether a press belongs to the UI: to a button or a list, or to a canvas that keeps all presses on it.
bool IsTaken(const Pointer& pointer) {
    const PointerEvent* event = EventSystem::Get().FindPointer(pointer.id);
    if (!event) return false;
    const Raycaster* hit = event->pressHit.raycaster.Get();
    if (!hit) {
        // A press beside the picture, in a wide window, hits nothing. The nearest point of the picture decides: an open panel keeps this press, too.
        PointerEvent nearest;
        nearest.position = {Clamp(pointer.position.x, 0.0f, static_cast<float>(Screen::Width() - 1)),
                            Clamp(pointer.position.y, 0.0f, static_cast<float>(Screen::Height() - 1))};
        const auto hits = EventSystem::Get().RaycastAll(nearest);
        if (!hits.empty()) hit = hits.front().raycaster.Get();
    }
    return EventSystem::TakerOf(event->pressHit.object.Get(), EventKind::Click) || event->dragged || (hit && hit->HoldsPresses());
}

bool IsStray(const Pointer& pointer) {
    const PointerEvent* event = EventSystem::Get().FindPointer(pointer.id);
    return event && (event->isStray || event->isSpent);
}

}  // namespace

const Gesture* Gesture::Current() { return gesture ? &*gesture : nullptr; }
void Gesture::Reset() { gesture.reset(); }

void Gesture::Update() {
    auto before = std::exchange(gesture, std::nullopt);
    bool isGoingOn = before && before->kind != GestureKind::Up;
    for (const Pointer& pointer : Pointers()) {
        if (isGoingOn && pointer.id == followed)
            gesture = Gesture{pointer.isEnding ? GestureKind::Up : GestureKind::Held, pointer.position, pointer.finger, IsStray(pointer)};
        else if (!isGoingOn && !gesture && pointer.isBeginning && !IsTaken(pointer)) {
            gesture = Gesture{GestureKind::Start, pointer.position, pointer.finger, IsStray(pointer)};
            followed = pointer.id;
        }
    }
    // A finger that has disappeared without an `Ended` phase counts as lifted at its last place.
    if (isGoingOn && !gesture) gesture = Gesture{GestureKind::Up, before->position, before->finger};
    auto told = regions;
    for (GestureRegion* region : told) region->Follow(Current());
}

void GestureRegion::OnEnabled() { regions.push_back(this); }
void GestureRegion::OnDisabled() {
    std::erase(regions, this);
    isInside_ = false;
}

void GestureRegion::Follow(const Gesture* now) {
    Camera* camera = Camera::Main();
    bool isIn = false;
    if (now && camera) {
        Vector3 distance = camera->WorldToScreen(GetTransform().Position());
        isIn = area.Contains(GetTransform().ToLocal(camera->ScreenToWorld(Vector3(now->position, distance.z))).XY());
    }
    bool isLifted = now && now->kind == GestureKind::Up;
    if (isIn && !isInside_) {
        isInside_ = true;
        onEnter(*now);
    }
    if (isInside_ && (!isIn || isLifted)) {
        isInside_ = false;
        onExit(now ? *now : Gesture{GestureKind::Up, {}, 0});
    }
}

}  // namespace engine
