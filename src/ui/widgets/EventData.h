// The objects that handlers of input events receive. They wrap an event of the engine's event system (PointerEvent.h).
//
// All handlers share one object of each class, which is valid only during the call: read what you need, never keep a reference. If a gesture ends
// without an event (the app loses the focus, a second finger comes down), nothing is wrapped: `isValid` is false, and the accessors return null or
// their defaults.
#pragma once

#include "engine/base/Callback.h"
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Object.h"

namespace Lumora {

using EInputButton = engine::PointerButton;
using EMoveDirection = engine::MoveDirection;

class FBaseEventData {
public:
    virtual ~FBaseEventData() = default;

    virtual void SetData(engine::EventData* record);
    /// The event of the engine that this object wraps; null if there is none, or if it isn't of the type that this class reads.
    virtual engine::EventData* Data() const { return baseData_; }

    bool isValid = false;
    engine::Ref<engine::Object> gameObject;  ///< the object that receives the event, through its event listener component

    engine::Object* SelectedObject() const;
    void SetSelectedObject(engine::Object* object);
    bool Used() const { return isValid && baseData_->isUsed; }
    /// Marks the event as used: no further component receives it.
    void Use();
    void Reset();

private:
    engine::EventData* baseData_ = nullptr;
};

class FPointerEventData : public FBaseEventData {
public:
    void SetData(engine::EventData* record) override;
    engine::EventData* Data() const override { return pointerData_; }
    engine::PointerEvent* PointerData() const { return isValid ? pointerData_ : nullptr; }

    EInputButton Button() const;
    engine::Vector2 Position() const;  ///< position of the pointer on the screen, in pixels
    engine::Vector2 Delta() const;  ///< how far the pointer has moved since the last frame, in pixels
    engine::Vector2 ScrollDelta() const;  ///< how far the mouse wheel has turned in this frame, in steps
    bool UseDragThreshold() const;
    void SetUseDragThreshold(bool isUsed);
    bool Dragging() const;
    bool IsSecondHalf() const;  ///< whether this press is the second one of a double click
    /// True if this press has closed something, such as a speech bubble. Also true for the second press of a double click if the first one has done
    /// so. Buttons still react to such a press, unless their `enabledClosingClick` is false.
    bool IsSpent() const;
    engine::Camera* PressEventCamera() const;
    engine::Camera* EnterEventCamera() const;
    engine::Object* PointerDrag() const;  ///< the object that receives the drag
    engine::Object* PointerEnter() const;  ///< the object that the pointer hovers over
    engine::RaycastHit PointerCurrentRaycast() const;
    engine::RaycastHit PointerPressRaycast() const;
    engine::Object* PointerObject() const;  ///< the topmost object under the pointer

private:
    engine::PointerEvent* pointerData_ = nullptr;
};

class FAxisEventData : public FBaseEventData {
public:
    void SetData(engine::EventData* record) override;
    engine::EventData* Data() const override { return axisData_; }
    EMoveDirection MoveDir() const { return isValid ? axisData_->direction : EMoveDirection::None; }

private:
    engine::AxisEvent* axisData_ = nullptr;
};

using PointerEventDelegate = engine::Callback<FPointerEventData&>;
using BaseEventDelegate = engine::Callback<FBaseEventData&>;
using AxisEventDelegate = engine::Callback<FAxisEventData&>;

}  // namespace Lumora
