// What handlers of input get: the event system's record behind accessors that always have an answer.
//
// There is one object of each kind, filled for the length of a call: read what you need, never keep it. When a gesture ends without an event
// (the focus is lost, a second finger comes down), it is empty: `isValid` is false and everything reads as nothing.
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
    /// The record; null when it is not of the kind that this object reads.
    virtual engine::EventData* Data() const { return baseData_; }

    bool isValid = false;
    engine::Ref<engine::Object> gameObject;  ///< whose listener tells of it

    engine::Object* SelectedObject() const;
    void SetSelectedObject(engine::Object* object);
    bool Used() const { return isValid && baseData_->isUsed; }
    /// The event system passes it on to nobody else.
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
    engine::Vector2 Position() const;  ///< pixels of the screen, like the next two
    engine::Vector2 Delta() const;     ///< since the last update
    engine::Vector2 ScrollDelta() const;
    bool UseDragThreshold() const;
    void SetUseDragThreshold(bool isUsed);
    bool Dragging() const;
    bool IsSecondHalf() const;  ///< of a double click
    bool IsSpent() const;       ///< this press has closed something, `EventSystem::Spend`
    engine::Camera* PressEventCamera() const;
    engine::Camera* EnterEventCamera() const;
    engine::Object* PointerDrag() const;    ///< gets the drag
    engine::Object* PointerEnter() const;   ///< lies under the pointer
    engine::RaycastHit PointerCurrentRaycast() const;
    engine::RaycastHit PointerPressRaycast() const;
    engine::Object* PointerObject() const;  ///< hit now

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
