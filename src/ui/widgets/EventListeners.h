// Components that receive the input events of their object and call handlers, usually those of the widget on the same object:
//
//     auto& listener = ClickEventListener::Get(GetObject());
//     listener.onClick = {this, &UContent::OnClick};
//
// Each event has a single handler; assigning a new one replaces it. Long presses and double clicks are measured in real time.
#pragma once

#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "ui/widgets/EventData.h"

namespace Lumora {

enum class EEventFlags {
    None = 0,
    Click = 1,
    DoubleClick = 2,
    LongPress = 4,
    PressOrRelease = 8,
    Scroll = 16,
    Drag = 32,
    Zoom = 64,
    ALL = 128,  ///< in spite of its name, only events that have no other flag here, such as hovering
};
ENUM_NAMES(EEventFlags, None, Click, DoubleClick, LongPress, PressOrRelease, Scroll, Drag, Zoom, ALL)
ENUM_FLAGS(EEventFlags)

class BaseEventListener : public engine::Component, public engine::EventTaker {
public:
    // --- Blocking all listeners except a few ---
    /// Blocks all other listeners: from now on, only listeners for which this function was called handle events, and only the kinds in their `flags`.
    void SetLocalValid(EEventFlags flags);
    /// Undoes `SetLocalValid`: this listener doesn't block the others any more. If another listener still blocks, this one is now blocked, too.
    void CancelLocalValid();
    static void CancelAllLocalValid();
    bool IsLocalValidListener() const;
    bool IsEventValid(EEventFlags kind) const;
    EEventFlags validEventFlags = EEventFlags::None;

    static bool focusUIInput;  ///< true while a control, such as a button, is selected and gets the key events

    void OnDestroyed() override;

    FIELDS()

protected:
    void InvokeEvent(const PointerEventDelegate& handler, engine::EventData* record, EEventFlags kind);
    void InvokeEvent(const AxisEventDelegate& handler, engine::EventData* record, EEventFlags kind);
    void InvokeEvent(const BaseEventDelegate& handler, engine::EventData* record, EEventFlags kind);
    void InvokeEvent(const engine::Callback<>& handler, EEventFlags kind);
    void InvokeEvent(const engine::Callback<float>& handler, float value, EEventFlags kind);

    /// `GetFrom` returns the listener of class T on an object and enables it; adds one if there is none.
    template <class T>
    static T& GetFrom(engine::Object& object) {
        T& listener = object.GetOrAdd<T>();
        listener.SetEnabled(true);
        return listener;
    }
    /// `RemoveFrom` disables the listener of class T on an object, but keeps it and its handlers.
    template <class T>
    static void RemoveFrom(engine::Object& object) {
        if (T* listener = object.Get<T>()) listener->SetEnabled(false);
    }

private:
    template <class Data>
    void Raise(Data& data, const engine::Callback<Data&>& handler, engine::EventData* record, EEventFlags kind);
};

/// Receives presses, clicks, long presses and hovering, and the key events that only the selected control gets.
class ClickEventListener final : public BaseEventListener {
public:
    static ClickEventListener& Get(engine::Object& object) { return GetFrom<ClickEventListener>(object); }
    static void Remove(engine::Object& object) { RemoveFrom<ClickEventListener>(object); }

    PointerEventDelegate onClick;
    PointerEventDelegate onDoubleClick;  ///< if this has a handler, `onClick` is delayed until it is clear that no second click follows
    PointerEventDelegate onPress, onRelease, onHover, onUnhover;
    engine::Callback<> onBeginLongPress;  ///< long presses are recognised only if this has a handler
    engine::Callback<float> onLongPress;  ///< called repeatedly during a long press, with the seconds since the first call; needs `onBeginLongPress`
    engine::Callback<> onEndLongPress;
    AxisEventDelegate onMove;
    BaseEventDelegate onSubmit, onCancel, onSelect, onDeselect, onUpdateSelected;
    float longPressThreshold = 0;  ///< seconds until a press counts as a long one; 0: `UIConfig::longPressThreshold`

    bool Takes(engine::EventKind kind) const override;
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
    void OnAppFocus(bool hasFocus) override;
    void OnDisabled() override;

private:
    void Press(engine::EventData& event);
    void Release(engine::EventData* event);
    void Click(engine::EventData& event);
    void ClearState();
    engine::Routine PressLong(float threshold);
    engine::Routine ClickUnlessTwice();
    static void CopyPointerData(engine::PointerEvent& target, const engine::PointerEvent& source);

    engine::PointerEvent firstClick_;  ///< copy of the first click's event, for the delayed `onClick`
    engine::RoutineHandle clickWait_, longPress_;
    bool isPressed_ = false, isLongPress_ = false;
    int64_t frameOfLongPressEnd_ = -1;  ///< frame in which the last long press ended; a click in the same frame is ignored
};

/// Receives drags. While one finger or mouse button drags, drags with others are ignored.
class DragEventListener final : public BaseEventListener {
public:
    static DragEventListener& Get(engine::Object& object) { return GetFrom<DragEventListener>(object); }
    static void Remove(engine::Object& object) { RemoveFrom<DragEventListener>(object); }

    PointerEventDelegate onInitDrag, onBeginDrag, onDrag, onEndDrag;
    bool isDragging = false;
    int pointerId = -1;

    bool Takes(engine::EventKind kind) const override;
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
    void OnAppFocus(bool hasFocus) override;
    void OnDisabled() override;

private:
    void EndDrag(engine::EventData* event);
};

/// Receives clicks, drags with one finger, and zooming with two fingers or the mouse wheel.
class GestureEventListener final : public BaseEventListener {
public:
    static GestureEventListener& Get(engine::Object& object) { return GetFrom<GestureEventListener>(object); }
    static void Remove(engine::Object& object) { RemoveFrom<GestureEventListener>(object); }

    PointerEventDelegate onClick, onInitDrag, onBeginDrag, onDrag, onEndDrag;
    engine::Callback<float> onZoom;  ///< called with the amount by which to zoom; positive: in, negative: out
    static float mouseZoomSensitivity, gustureZoomSensitivity;
    bool IsZooming() const { return isZooming_; }
    bool isDragging = false;
    int draggingId = -1;

    bool Takes(engine::EventKind kind) const override;
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
    void OnAppFocus(bool hasFocus) override;
    void OnDisabled() override;

private:
    void Press(int pointer);
    void Release(int pointer);
    void EndDrag(engine::EventData* event);
    void ClearState();
    void SetZooming(bool isZooming);
    void UpdateZoom();

    int finger1_ = -1, finger2_ = -1;
    bool isZooming_ = false;
};

/// Receives turns of the mouse wheel.
class ScrollEventListener final : public BaseEventListener {
public:
    static ScrollEventListener& Get(engine::Object& object) { return GetFrom<ScrollEventListener>(object); }
    static void Remove(engine::Object& object) { RemoveFrom<ScrollEventListener>(object); }

    PointerEventDelegate onScroll;

    bool Takes(engine::EventKind kind) const override { return kind == engine::EventKind::Scroll; }
    void OnEvent(engine::EventKind kind, engine::EventData& event) override;
};

}  // namespace Lumora
