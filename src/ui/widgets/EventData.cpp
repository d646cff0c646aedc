#include "ui/widgets/EventData.h"

#include "engine/canvas/EventSystem.h"

namespace Lumora {

void FBaseEventData::SetData(engine::EventData* record) {
    baseData_ = record;
    isValid = record != nullptr;
}

engine::Object* FBaseEventData::SelectedObject() const { return isValid ? engine::EventSystem::Get().Selected() : nullptr; }
void FBaseEventData::SetSelectedObject(engine::Object* object) {
    if (isValid) engine::EventSystem::Get().Select(object);
}
void FBaseEventData::Use() {
    if (baseData_) baseData_->isUsed = true;
}
void FBaseEventData::Reset() {
    if (baseData_) baseData_->isUsed = false;
}

void FPointerEventData::SetData(engine::EventData* record) {
    FBaseEventData::SetData(record);
    pointerData_ = dynamic_cast<engine::PointerEvent*>(record);
    isValid = pointerData_ != nullptr;
}

EInputButton FPointerEventData::Button() const { return isValid ? pointerData_->button : EInputButton::Left; }
engine::Vector2 FPointerEventData::Position() const { return isValid ? pointerData_->position : engine::Vector2(); }
engine::Vector2 FPointerEventData::Delta() const { return isValid ? pointerData_->delta : engine::Vector2(); }
engine::Vector2 FPointerEventData::ScrollDelta() const { return isValid ? pointerData_->scroll : engine::Vector2(); }
bool FPointerEventData::UseDragThreshold() const { return !isValid || pointerData_->usesDragThreshold; }
void FPointerEventData::SetUseDragThreshold(bool isUsed) {
    if (isValid) pointerData_->usesDragThreshold = isUsed;
}
bool FPointerEventData::Dragging() const { return isValid && pointerData_->isDragging; }
bool FPointerEventData::IsSecondHalf() const { return isValid && pointerData_->isSecondHalf; }
bool FPointerEventData::IsSpent() const { return isValid && pointerData_->isSpent; }
engine::Camera* FPointerEventData::PressEventCamera() const { return isValid ? pointerData_->PressCamera() : nullptr; }
engine::Camera* FPointerEventData::EnterEventCamera() const { return isValid ? pointerData_->EnterCamera() : nullptr; }
engine::Object* FPointerEventData::PointerDrag() const { return isValid ? pointerData_->dragged.Get() : nullptr; }
engine::Object* FPointerEventData::PointerEnter() const { return isValid ? pointerData_->entered.Get() : nullptr; }
engine::RaycastHit FPointerEventData::PointerCurrentRaycast() const { return isValid ? pointerData_->hit : engine::RaycastHit(); }
engine::RaycastHit FPointerEventData::PointerPressRaycast() const { return isValid ? pointerData_->pressHit : engine::RaycastHit(); }
engine::Object* FPointerEventData::PointerObject() const { return isValid ? pointerData_->hit.object.Get() : nullptr; }

void FAxisEventData::SetData(engine::EventData* record) {
    FBaseEventData::SetData(record);
    axisData_ = dynamic_cast<engine::AxisEvent*>(record);
    isValid = axisData_ != nullptr;
}

}  // namespace Lumora
