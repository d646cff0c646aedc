#include "ui/widgets/EventListeners.h"

#include <algorithm>

#include "engine/scene/Time.h"
#include "engine/system/Input.h"
#include "ui/core/UIConfig.h"
#include "ui/core/UpdateMgr.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

using engine::EventKind;

REGISTER_COMPONENT(ClickEventListener)
REGISTER_COMPONENT(DragEventListener)
REGISTER_COMPONENT(GestureEventListener)
REGISTER_COMPONENT(ScrollEventListener)

// --- What all listeners share ------------------------------------------------------------------------------------------

namespace {

/// Unless this is empty, only these listeners receive events; see `SetLocalValid`.
std::vector<BaseEventListener*> localValid;

FBaseEventData baseEvtData;
FPointerEventData pointerEvtData;
FAxisEventData axisEvtData;

}  // namespace

bool BaseEventListener::focusUIInput = false;

void BaseEventListener::SetLocalValid(EEventFlags flags) {
    validEventFlags = flags;
    if (!IsLocalValidListener()) localValid.push_back(this);
}
void BaseEventListener::CancelLocalValid() { std::erase(localValid, this); }
void BaseEventListener::CancelAllLocalValid() { localValid.clear(); }
bool BaseEventListener::IsLocalValidListener() const { return std::find(localValid.begin(), localValid.end(), this) != localValid.end(); }
bool BaseEventListener::IsEventValid(EEventFlags kind) const { return localValid.empty() || (IsLocalValidListener() && Any(kind & validEventFlags)); }

void BaseEventListener::OnDestroyed() { CancelLocalValid(); }

template <class Data>
void BaseEventListener::Raise(Data& data, const engine::Callback<Data&>& handler, engine::EventData* record, EEventFlags kind) {
    if (!handler || !IsEventValid(kind)) return;
    // The handler may cause another event of the same class, which overwrites the shared object. So each call restores what was in it before;
    // after the outermost call it is empty again.
    struct Outer {
        Data& shared;
        Data kept;
        ~Outer() { shared = kept; }
    } outer{data, data};
    data.SetData(record);
    data.gameObject = &GetObject();
    handler(data);
}

void BaseEventListener::InvokeEvent(const PointerEventDelegate& handler, engine::EventData* record, EEventFlags kind) {
    Raise(pointerEvtData, handler, record, kind);
}
void BaseEventListener::InvokeEvent(const AxisEventDelegate& handler, engine::EventData* record, EEventFlags kind) {
    Raise(axisEvtData, handler, record, kind);
}
void BaseEventListener::InvokeEvent(const BaseEventDelegate& handler, engine::EventData* record, EEventFlags kind) {
    Raise(baseEvtData, handler, record, kind);
}
void BaseEventListener::InvokeEvent(const engine::Callback<>& handler, EEventFlags kind) {
    if (IsEventValid(kind)) handler();
}
void BaseEventListener::InvokeEvent(const engine::Callback<float>& handler, float value, EEventFlags kind) {
    if (IsEventValid(kind)) handler(value);
}

// --- Clicks ------------------------------------------------------------------------------------------------------------

bool ClickEventListener::Takes(EventKind kind) const {
    switch (kind) {
        case EventKind::PotentialDrag:
        case EventKind::BeginDrag:
        case EventKind::Drag:
        case EventKind::EndDrag:
        case EventKind::Scroll: return false;
        default: return true;
    }
}

void ClickEventListener::OnEvent(EventKind kind, engine::EventData& event) {
    switch (kind) {
        case EventKind::Press: return Press(event);
        case EventKind::Release: return Release(&event);
        case EventKind::Click: return Click(event);
        case EventKind::Enter: return InvokeEvent(onHover, &event, EEventFlags::ALL);
        case EventKind::Exit: return InvokeEvent(onUnhover, &event, EEventFlags::ALL);
        case EventKind::Move: return InvokeEvent(onMove, &event, EEventFlags::ALL);
        case EventKind::Submit: return InvokeEvent(onSubmit, &event, EEventFlags::Click);
        case EventKind::Cancel: return InvokeEvent(onCancel, &event, EEventFlags::ALL);
        case EventKind::Select: return InvokeEvent(onSelect, &event, EEventFlags::ALL);
        case EventKind::Deselect: return InvokeEvent(onDeselect, &event, EEventFlags::ALL);
        case EventKind::UpdateSelected: return InvokeEvent(onUpdateSelected, &event, EEventFlags::ALL);
        default: return;
    }
}

namespace {

/// Long presses and double clicks work only with a finger or the left mouse button.
bool IsFirstButton(const engine::EventData& event) {
    const auto* pointer = dynamic_cast<const engine::PointerEvent*>(&event);
    return !pointer || pointer->button == engine::PointerButton::Left;
}

}  // namespace

void ClickEventListener::Press(engine::EventData& event) {
    isPressed_ = true;
    if (onBeginLongPress && !longPress_.IsRunning() && IsFirstButton(event)) {
        isLongPress_ = false;
        longPress_ = Start(PressLong(longPressThreshold > 0 ? longPressThreshold : UIConfig::Instance().longPressThreshold));
    }
    InvokeEvent(onPress, &event, EEventFlags::PressOrRelease);
}

engine::Routine ClickEventListener::PressLong(float threshold) {
    co_await engine::RealSeconds{threshold};
    isLongPress_ = true;
    InvokeEvent(onBeginLongPress, EEventFlags::LongPress);
    for (float lasted = 0;; lasted += UIConfig::Instance().longPressInterval) {
        co_await engine::RealSeconds{UIConfig::Instance().longPressInterval};
        InvokeEvent(onLongPress, lasted, EEventFlags::LongPress);
    }
}

void ClickEventListener::Release(engine::EventData* event) {
    isPressed_ = false;
    longPress_.Stop();
    if (std::exchange(isLongPress_, false)) {
        frameOfLongPressEnd_ = engine::Time::Frame();
        InvokeEvent(onEndLongPress, EEventFlags::LongPress);
    }
    InvokeEvent(onRelease, event, EEventFlags::PressOrRelease);
}

void ClickEventListener::Click(engine::EventData& event) {
    if (isLongPress_ || frameOfLongPressEnd_ == engine::Time::Frame()) return;
    if (!onDoubleClick || !IsFirstButton(event)) return InvokeEvent(onClick, &event, EEventFlags::Click);
    if (clickWait_.IsRunning()) {
        clickWait_.Stop();
        return InvokeEvent(onDoubleClick, &event, EEventFlags::DoubleClick);
    }
    // Copied, because the event system reuses its record before the delayed click.
    if (const auto* pointer = dynamic_cast<const engine::PointerEvent*>(&event)) CopyPointerData(firstClick_, *pointer);
    clickWait_ = Start(ClickUnlessTwice());
}

void ClickEventListener::CopyPointerData(engine::PointerEvent& target, const engine::PointerEvent& source) {
    target.button = source.button;
    target.position = source.position;
    target.delta = source.delta;
    target.scroll = source.scroll;
    target.usesDragThreshold = source.usesDragThreshold;
    target.isDragging = source.isDragging;
    target.isSecondHalf = source.isSecondHalf;
    target.isSpent = source.isSpent;
    target.dragged = source.dragged;
    target.entered = source.entered;
    target.hit = source.hit;
    target.pressHit = source.pressHit;
}

namespace {

/// Returns whether touches can still hit the widget or something inside it. A button usually has a child for that, and takes no touches itself.
bool TakesTouches(const UWidget& widget) {
    return !Any(widget.ActualVisibility() & UNTOUCHABLE) && widget.ActualRenderOpacity() != 0 &&
           widget.GetTransform().Scale().SquaredLength() >= 1e-10f;
}

}  // namespace

engine::Routine ClickEventListener::ClickUnlessTwice() {
    co_await engine::RealSeconds{UIConfig::Instance().doubleClickThreshold};
    clickWait_ = {};
    const auto* widget = GetObject().Get<UWidget>();
    if (widget && !TakesTouches(*widget)) co_return;  // hidden meanwhile
    InvokeEvent(onClick, &firstClick_, EEventFlags::Click);
}

void ClickEventListener::OnAppFocus(bool hasFocus) {
    if (hasFocus) return;
    if (isPressed_) Release(nullptr);
    ClearState();
}

void ClickEventListener::OnDisabled() { ClearState(); }

void ClickEventListener::ClearState() {
    clickWait_.Stop();
    longPress_.Stop();
    isPressed_ = isLongPress_ = false;
}

// --- Drags -------------------------------------------------------------------------------------------------------------

namespace {

int PointerOf(const engine::EventData& event) {
    const auto* pointer = dynamic_cast<const engine::PointerEvent*>(&event);
    return pointer ? pointer->pointer : -1;
}

bool IsDragKind(EventKind kind) {
    return kind == EventKind::PotentialDrag || kind == EventKind::BeginDrag || kind == EventKind::Drag || kind == EventKind::EndDrag;
}

}  // namespace

bool DragEventListener::Takes(EventKind kind) const { return IsDragKind(kind); }

void DragEventListener::OnEvent(EventKind kind, engine::EventData& event) {
    if (kind == EventKind::PotentialDrag) return InvokeEvent(onInitDrag, &event, EEventFlags::Drag);
    if (kind == EventKind::BeginDrag && !isDragging) {
        pointerId = PointerOf(event);
        isDragging = true;
        return InvokeEvent(onBeginDrag, &event, EEventFlags::Drag);
    }
    if (!isDragging || pointerId != PointerOf(event)) return;  // the event of another finger
    if (kind == EventKind::Drag) InvokeEvent(onDrag, &event, EEventFlags::Drag);
    if (kind == EventKind::EndDrag) EndDrag(&event);
}

void DragEventListener::EndDrag(engine::EventData* event) {
    pointerId = -1;
    isDragging = false;
    InvokeEvent(onEndDrag, event, EEventFlags::Drag);
}

void DragEventListener::OnAppFocus(bool hasFocus) {
    if (!hasFocus && isDragging) EndDrag(nullptr);
}

void DragEventListener::OnDisabled() {
    isDragging = false;
    pointerId = -1;
}

// --- Drags and pinches -------------------------------------------------------------------------------------------------

float GestureEventListener::mouseZoomSensitivity = 2, GestureEventListener::gustureZoomSensitivity = 2;

namespace {

const engine::Touch* FindTouch(int finger) {
    for (const engine::Touch& touch : engine::Input::Touches())
        if (touch.finger == finger) return &touch;
    return nullptr;
}

}  // namespace

bool GestureEventListener::Takes(EventKind kind) const {
    return IsDragKind(kind) || kind == EventKind::Click || kind == EventKind::Press || kind == EventKind::Release || kind == EventKind::Scroll;
}

void GestureEventListener::OnEvent(EventKind kind, engine::EventData& event) {
    const auto& pointer = static_cast<const engine::PointerEvent&>(event);  // events of all kinds in `Takes` are of this type
    switch (kind) {
        case EventKind::Press: return Press(pointer.pointer);
        case EventKind::Release: return Release(pointer.pointer);
        case EventKind::Click:
            if (!pointer.isDragging) InvokeEvent(onClick, &event, EEventFlags::Click);
            return;
        case EventKind::Scroll: return InvokeEvent(onZoom, pointer.scroll.y * mouseZoomSensitivity, EEventFlags::Zoom);
        case EventKind::PotentialDrag: return InvokeEvent(onInitDrag, &event, EEventFlags::Drag);
        case EventKind::BeginDrag:
            if (isDragging || isZooming_) return;
            draggingId = pointer.pointer;
            isDragging = true;
            return InvokeEvent(onBeginDrag, &event, EEventFlags::Drag);
        case EventKind::Drag:
            if (isDragging && draggingId == pointer.pointer) InvokeEvent(onDrag, &event, EEventFlags::Drag);
            return;
        case EventKind::EndDrag:
            if (isDragging && draggingId == pointer.pointer) EndDrag(&event);
            return;
        default: return;
    }
}

void GestureEventListener::Press(int pointer) {
    if (!FindTouch(finger1_)) finger1_ = pointer;
    else if (!FindTouch(finger2_)) finger2_ = pointer;
    if (!FindTouch(finger1_) || !FindTouch(finger2_)) return;
    SetZooming(true);
    if (isDragging) EndDrag(nullptr);
}

void GestureEventListener::Release(int pointer) {
    if (pointer == finger1_) finger1_ = -1;
    else if (pointer == finger2_) finger2_ = -1;
    if (finger1_ == -1 || finger2_ == -1) SetZooming(false);
}

void GestureEventListener::SetZooming(bool isZooming) {
    if (isZooming_ == isZooming) return;
    isZooming_ = isZooming;
    if (isZooming) UpdateMgr::RegisterForUpdate(this, &GestureEventListener::UpdateZoom);
    else UpdateMgr::UnRegisterForUpdate(this, &GestureEventListener::UpdateZoom);
}

void GestureEventListener::UpdateZoom() {
    const engine::Touch *first = FindTouch(finger1_), *second = FindTouch(finger2_);
    if (!first || !second) return SetZooming(false);
    float now = Distance(first->position, second->position);
    float before = Distance(first->position - first->movement, second->position - second->movement);
    InvokeEvent(onZoom, (now - before) * gustureZoomSensitivity, EEventFlags::Zoom);
}

void GestureEventListener::EndDrag(engine::EventData* event) {
    draggingId = -1;
    isDragging = false;
    InvokeEvent(onEndDrag, event, EEventFlags::Drag);
}

void GestureEventListener::OnAppFocus(bool hasFocus) {
    if (hasFocus) return;
    if (isDragging) EndDrag(nullptr);
    ClearState();
}

void GestureEventListener::OnDisabled() { ClearState(); }

void GestureEventListener::ClearState() {
    finger1_ = finger2_ = draggingId = -1;
    isDragging = false;
    SetZooming(false);
}

// --- The wheel ---------------------------------------------------------------------------------------------------------

void ScrollEventListener::OnEvent(EventKind, engine::EventData& event) { InvokeEvent(onScroll, &event, EEventFlags::Scroll); }

}  // namespace Lumora
