#include "engine/canvas/EventSystem.h"

#include <algorithm>
#include <cassert>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"
#include "engine/system/Input.h"
#include "engine/system/Keyboard.h"
#include "engine/system/Screen.h"

namespace engine {

namespace {

EventSystem* currentEvents = nullptr;

/// Distances in pixels of a screen that is 1080 wide. A press becomes a drag after DRAG_THRESHOLD. On a button it takes more: a thumb rolls up to
/// 2 mm while it is lifted, which is 35 pixels on a small phone, and the click would be lost. The two taps of a double tap lie at most
/// DOUBLE_TAP_WAY apart.
constexpr float DRAG_THRESHOLD = 10, BUTTON_DRAG_THRESHOLD = 40, DOUBLE_TAP_WAY = 60;
/// The longest time from lifting the finger to the second press of a double tap.
constexpr double DOUBLE_TAP_SECONDS = 0.3;

float Pixels(float way) { return way * static_cast<float>(Screen::Width()) / 1080; }

}  // namespace

Camera* PointerEvent::PressCamera() const { return pressHit.raycaster ? pressHit.raycaster->EventCamera() : nullptr; }
Camera* PointerEvent::EnterCamera() const { return hit.raycaster ? hit.raycaster->EventCamera() : nullptr; }

void Raycaster::OnEnabled() { EventSystem::Get().Add(*this); }
void Raycaster::OnDisabled() { EventSystem::Get().Remove(*this); }

EventSystem::EventSystem() {
    assert(!currentEvents);
    currentEvents = this;
}
EventSystem::~EventSystem() { currentEvents = nullptr; }
EventSystem& EventSystem::Get() { return *currentEvents; }

// --- Who takes an event --------------------------------------------------------------------------------------------

namespace {
EventTaker* AsTaker(Component* component, EventKind kind) {
    auto* taker = component->IsActiveAndEnabled() ? dynamic_cast<EventTaker*>(component) : nullptr;
    return taker && taker->Takes(kind) ? taker : nullptr;
}
}  // namespace

Object* EventSystem::TakerOf(Object* object, EventKind kind) {
    for (; object; object = object->Parent())
        for (Component* component : object->Components())
            if (AsTaker(component, kind)) return object;
    return nullptr;
}

bool EventSystem::Send(Object* object, EventKind kind, EventData& event) {
    if (!object) return false;
    bool isTaken = false;
    event.isUsed = false;
    auto components = object->Components();  // handlers may change or destroy anything
    for (Component* component : components) {
        EventTaker* taker = event.isUsed ? nullptr : AsTaker(component, kind);
        if (!taker) continue;
        isTaken = true;
        Guarded(component, "an event", [&] { taker->OnEvent(kind, event); });
    }
    return isTaken;
}

Object* EventSystem::SendUp(Object* object, EventKind kind, EventData& event) {
    Object* taker = TakerOf(object, kind);
    Ref<Object> kept = taker;
    Send(taker, kind, event);
    return kept.Get();
}

// --- Raycasts ------------------------------------------------------------------------------------------------------

void EventSystem::Add(Raycaster& raycaster) {
    raycasters_.push_back(&raycaster);
    MarkHitsChanged();
}
void EventSystem::Remove(Raycaster& raycaster) {
    std::erase(raycasters_, &raycaster);
    MarkHitsChanged();
}

std::vector<RaycastHit> EventSystem::RaycastAll(const PointerEvent& pointer) const {
    std::vector<RaycastHit> hits;
    auto asked = raycasters_;
    for (Raycaster* raycaster : asked)
        if (raycaster->IsActiveAndEnabled()) raycaster->Raycast(pointer, hits);
    std::sort(hits.begin(), hits.end(), [](const RaycastHit& a, const RaycastHit& b) {
        auto rank = [](const RaycastHit& hit) {
            return std::tuple(-static_cast<int64_t>(hit.raycaster->RenderPriority()), -static_cast<int64_t>(hit.raycaster->SortPriority()),
                              -hit.renderOrder, -hit.depth, hit.distance, hit.index);
        };
        return rank(a) < rank(b);
    });
    return hits;
}

// --- Pointers ------------------------------------------------------------------------------------------------------

const PointerEvent* EventSystem::FindPointer(int pointer) const {
    auto found = pointers_.find(pointer);
    return found == pointers_.end() ? nullptr : &found->second.event;
}

EventSystem::Pointer& EventSystem::GetPointer(int id) {
    Pointer& pointer = pointers_[id];
    pointer.event.pointer = id;
    return pointer;
}

void EventSystem::FollowKeys() {
    // If the selected object uses this event, as a text field does while it's edited, all keys of this frame are meant for it.
    if (!selected_ || SendSelected(EventKind::UpdateSelected)) return;
    auto wentDown = [](std::initializer_list<Key> keys) { return std::ranges::any_of(keys, &Keyboard::WentDown); };
    if (wentDown({Key::Left, Key::PadCrossLeft})) Move(MoveDirection::Left);
    if (wentDown({Key::Up, Key::PadCrossUp})) Move(MoveDirection::Up);
    if (wentDown({Key::Right, Key::PadCrossRight})) Move(MoveDirection::Right);
    if (wentDown({Key::Down, Key::PadCrossDown})) Move(MoveDirection::Down);
    if (wentDown({Key::Return, Key::KeypadEnter, Key::Space, Key::PadDown})) Submit();
    if (wentDown({Key::Escape, Key::PadRight})) CancelSelected();
}

void EventSystem::Update() {
    if (around) around([this] { FollowAll(); });
    else FollowAll();
}

void EventSystem::FollowAll() {
    FollowKeys();
    for (const Touch& touch : Input::Touches()) {
        Pointer& pointer = GetPointer(touch.finger);
        bool wasCancelled = touch.phase == TouchPhase::Cancelled;
        Change change{touch.phase == TouchPhase::Began, wasCancelled || touch.phase == TouchPhase::Ended, wasCancelled};
        Aim(pointer, touch.position, change);
        Hover(pointer.event, pointer.event.hit.object.Get());
        Follow(pointer.event, change);
        if (change.isLifted) Hover(pointer.event, nullptr);  // a lifted finger is over nothing
    }
    if (Input::HasMouse()) UpdateMouse();
}

void EventSystem::UpdateMouse() {
    auto changeOf = [](int button) { return Change{Input::WasMousePressed(button), Input::WasMouseReleased(button)}; };
    // Each button has its own `PointerEvent`, but there is only one mouse: raycast and hovering are done once, for the left button's.
    Pointer& mouse = GetPointer(-1);
    Aim(mouse, Input::MousePosition(), changeOf(0));
    Hover(mouse.event, mouse.event.hit.object.Get());
    for (int button = 0; button < 3; ++button) {
        PointerEvent& event = GetPointer(-1 - button).event;
        Change change = changeOf(button);
        event.button = static_cast<PointerButton>(button);
        event.position = mouse.event.position;
        event.delta = change.isDown ? Vector2() : mouse.event.delta;
        event.hit = mouse.event.hit;
        event.entered = mouse.event.entered;
        Follow(event, change);
    }
    mouse.event.scroll = Input::Wheel();
    if (!(mouse.event.scroll == Vector2())) SendUp(mouse.event.hit.object.Get(), EventKind::Scroll, mouse.event);
}

uint64_t EventSystem::StateOfThings() const {
    uint64_t state = changes_;
    for (const Raycaster* raycaster : raycasters_)
        if (const Camera* camera = raycaster->EventCamera()) state += camera->GetTransform().Version();
    return state;
}

void EventSystem::Aim(Pointer& pointer, Vector2 position, const Change& change) {
    PointerEvent& event = pointer.event;
    event.delta = change.isDown ? Vector2() : position - event.position;
    bool isResting = event.position == position && !change.isDown && !change.isLifted;
    event.position = position;
    if (isResting && pointer.seen == StateOfThings()) return;
    pointer.seen = StateOfThings();
    auto hits = RaycastAll(event);
    event.hit = hits.empty() ? RaycastHit() : hits.front();
}

void EventSystem::Follow(PointerEvent& event, const Change& change) {
    if (change.isDown) Press(event);
    if (event.isPressed) DragOn(event);
    if (change.isLifted) Release(event, !change.wasCancelled);
}

void EventSystem::Hover(PointerEvent& event, Object* object) {
    std::vector<Ref<Object>> now;
    for (Object* above = object; above; above = above->Parent()) now.emplace_back(above);
    auto before = std::exchange(event.hovered, now);
    event.entered = object;
    auto isIn = [](const std::vector<Ref<Object>>& list, const Ref<Object>& wanted) {
        return std::find(list.begin(), list.end(), wanted) != list.end();
    };
    for (const Ref<Object>& left : before)
        if (left && !isIn(now, left)) Send(left.Get(), EventKind::Exit, event);
    for (size_t i = now.size(); i-- > 0;)
        if (now[i] && !isIn(before, now[i])) Send(now[i].Get(), EventKind::Enter, event);
}

bool EventSystem::IsSoonAfter(double tap, Vector2 place, Vector2 position) {
    // Measured in frame time, which counts a long frame as a short one: if the first tap opens something that takes long, the second tap waits
    // for the end of that frame, and still belongs to the first.
    return tap > 0 && Time::UnscaledNow() - tap < DOUBLE_TAP_SECONDS && Distance(position, place) < Pixels(DOUBLE_TAP_WAY);
}

bool EventSystem::IsStray(const PointerEvent& event) const {
    if (!IsSoonAfter(lastTap_.latest, lastTap_.position, event.position)) return false;
    PointerEvent first;
    first.position = lastTap_.position;
    auto hits = RaycastAll(first);
    const RaycastHit there = hits.empty() ? RaycastHit() : hits.front();
    bool isStillThere = lastTap_.target && TakerOf(there.object.Get(), EventKind::Click) == lastTap_.target.Get();
    if (isStillThere && event.hit.raycaster == there.raycaster) return false;
    const Object* target = TakerOf(event.hit.object.Get(), EventKind::Click);
    return !target || (target != lastTap_.target.Get() && target != tappedBefore_.Get());
}

void EventSystem::Spend(Vector2 position) {
    for (auto& [id, pointer] : pointers_) {
        if (!pointer.event.isPressed || !(pointer.event.pressPosition == position)) continue;
        pointer.event.isSpent = true;
        lastSpent_ = {{}, position, Time::UnscaledNow()};
    }
}

void EventSystem::Press(PointerEvent& event) {
    event.isPressed = true;
    event.isDragging = false;
    event.usesDragThreshold = true;
    event.pressPosition = event.position;
    event.pressHit = event.hit;
    event.isSecondHalf = IsSecondHalf(event.position);
    event.isStray = IsStray(event);
    // The player may go on tapping after a popup has closed, and none of these taps is meant for the field below. So a stray tap that hits no button
    // counts as the latest tap: the next quick one is stray, too.
    if (event.isStray && !TakerOf(event.hit.object.Get(), EventKind::Click)) lastTap_.latest = Time::UnscaledNow();
    event.isSpent = IsSoonAfter(lastSpent_.moment, lastSpent_.position, event.position);
    Ref<Object> hit = event.hit.object, tapped = event.isStray ? nullptr : hit.Get();
    if (selected_ && (!hit || !hit->IsChildOf(*selected_))) Select(nullptr, &event);

    event.clickTarget = TakerOf(tapped.Get(), EventKind::Click);
    event.pressed = SendUp(tapped.Get(), EventKind::Press, event);
    if (!event.pressed) event.pressed = event.clickTarget;
    event.dragged = TakerOf(hit.Get(), EventKind::Drag);
    if (event.dragged) Send(event.dragged.Get(), EventKind::PotentialDrag, event);
}

void EventSystem::DragOn(PointerEvent& event) {
    if (!event.dragged || event.delta == Vector2()) return;
    if (!event.isDragging) {
        const float threshold = event.clickTarget ? BUTTON_DRAG_THRESHOLD : DRAG_THRESHOLD;
        if (event.usesDragThreshold && Distance(event.position, event.pressPosition) < Pixels(threshold)) return;
        event.isDragging = true;
        Send(event.dragged.Get(), EventKind::BeginDrag, event);
        // If the pressed object isn't the dragged one, as a button in a list, it is released here and gets no click.
        if (event.pressed != event.dragged) {
            Send(event.pressed.Get(), EventKind::Release, event);
            event.pressed = event.clickTarget = nullptr;
        }
    }
    Send(event.dragged.Get(), EventKind::Drag, event);
}

void EventSystem::Release(PointerEvent& event, bool canClick) {
    if (!event.isPressed) return;
    event.isPressed = false;
    Ref<Object> clicked = event.clickTarget;
    bool isOver = event.hit.object && TakerOf(event.hit.object.Get(), EventKind::Click) == clicked.Get();
    Send(event.pressed.Get(), EventKind::Release, event);
    if (canClick && clicked && isOver) {
        // A series of quick taps on one button keeps the moment of its first tap. So after DOUBLE_TAP_SECONDS the next press is a first half again,
        // and a button that ignores second halves still gets some of the clicks if the player keeps tapping.
        bool goesOn = event.isSecondHalf && clicked == lastTap_.target;
        if (!goesOn) tappedBefore_ = std::exchange(lastTap_, {clicked, event.position, Time::UnscaledNow()}).target;
        lastTap_.latest = Time::UnscaledNow();
        Send(clicked.Get(), EventKind::Click, event);
    }
    if (event.isDragging) Send(event.dragged.Get(), EventKind::EndDrag, event);
    event.isDragging = false;
    event.pressed = event.dragged = event.clickTarget = nullptr;
}

void EventSystem::LoseFocus() {
    for (auto& [id, pointer] : pointers_) {
        PointerEvent& event = pointer.event;
        event.isPressed = event.isDragging = false;
        event.pressed = event.dragged = event.clickTarget = nullptr;
    }
}

// --- Selection -----------------------------------------------------------------------------------------------------

void EventSystem::Select(Object* object, EventData* event) {
    if (selected_.Get() == object) return;
    EventData none;
    EventData& cause = event ? *event : none;
    bool wasUsed = cause.isUsed;  // `Send` resets it, but a component may call this while it handles that very event
    Ref<Object> before = std::exchange(selected_, object);
    Send(before.Get(), EventKind::Deselect, cause);
    if (selected_.Get() == object) Send(object, EventKind::Select, cause);
    cause.isUsed = wasUsed;
}

bool EventSystem::SendSelected(EventKind kind) {
    EventData event;
    Send(selected_.Get(), kind, event);
    return event.isUsed;
}

void EventSystem::Move(MoveDirection direction) {
    AxisEvent event;
    event.direction = direction;
    Send(selected_.Get(), EventKind::Move, event);
}

}  // namespace engine
