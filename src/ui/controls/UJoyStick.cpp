#include "ui/controls/UJoyStick.h"

#include "engine/canvas/RectTransform.h"
#include "ui/core/AnimMgr.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/Utils.h"
#include "ui/widgets/EventListeners.h"
#include "ui/widgets/URayBox.h"

namespace Lumora {

REGISTER_COMPONENT(UJoyStick)

namespace {
constexpr const char* JOYSTICK_ANIM = "ANIM_JOYSTICK";
}

void UJoyStick::CacheInRuntime() {
    UComponent::CacheInRuntime();
    bottom_ = FindPart<UWidget>(bottomPath_);
    handle_ = FindPart<UWidget>(handlePath_);
    arrow_ = FindPart<UWidget>(arrowPath_);
}

void UJoyStick::OnEnableInRuntime() {
    UComponent::OnEnableInRuntime();
    SetRenderOpacity(defaultOpacity_);
    if (arrow_) arrow_->SetVisibility(EVisibility::Collapsed);
    if (checkArea_) ListenToDrags(checkArea_->GetObject());
}

void UJoyStick::OnDisableInRuntime() {
    if (checkArea_) DragEventListener::Remove(checkArea_->GetObject());
    LetGo(true);
    UComponent::OnDisableInRuntime();
}

void UJoyStick::ClearEvent() {
    UComponent::ClearEvent();
    onValueChanged.ClearListener();
}

void UJoyStick::SetCheckArea(URayBox* area) {
    if (checkArea_ == area) return;
    if (checkArea_) DragEventListener::Remove(checkArea_->GetObject());
    if (IsDragging()) LetGo(false);  // the old area won't report the end of the drag
    checkArea_ = area;
    if (area && IsActiveAndEnabled()) ListenToDrags(area->GetObject());
}

void UJoyStick::FadeTo(float opacity, bool isInstant) {
    AnimMgr::Kill(GetObject(), JOYSTICK_ANIM);
    AnimMgr::DoAlpha(*this, JOYSTICK_ANIM, opacity, {fadeDuration_}, nullptr, isInstant);
}

void UJoyStick::OnWidgetBeginDrag(FPointerEventData& eventData) {
    SetDragging(true);
    Vector2 place = Utils::ScreenToWorldPoint(UICamera(), eventData.Position()).XY();
    const auto* area = showArea ? dynamic_cast<const engine::RectTransform*>(&showArea->GetTransform()) : nullptr;
    if (area && GetRectTransform()) {
        const engine::Rect bounds = ExtensionMethod::GetRectBoundWithSize(*area, *GetRectTransform());
        place = {engine::Clamp(place.x, bounds.x, bounds.Right()), engine::Clamp(place.y, bounds.y, bounds.Top())};
    }
    start_ = place;
    SetPos({place.x, place.y, Position().z});
    FadeTo(1, false);
    OnWidgetDrag(eventData);
}

void UJoyStick::OnWidgetDrag(FPointerEventData& eventData) {
    Vector2 way = Utils::ScreenToWorldPoint(UICamera(), eventData.Position()).XY() - start_;
    float radius = radius_ * GetTransform().Scale().x, distance = engine::IsNoDirection(way) ? 0 : way.Length();
    Vector2 direction = distance > 0 ? way.Normalized() : Vector2();
    bool isBeyond = distance > radius;
    if (handle_) {
        Vector2 place = start_ + (isBeyond ? direction * radius : way);
        handle_->SetPos({place.x, place.y, handle_->Position().z});
    }
    if (arrow_) {
        arrow_->SetVisibility(isBeyond ? EVisibility::SelfHitTestInvisible : EVisibility::Collapsed);
        if (isBeyond) arrow_->GetTransform().SetLocalAngle(engine::SignedAngle({0, 1}, direction));
    }
    float strength = distance == 0 ? 0 : radius <= 0 ? 1 : engine::Clamp01(distance / radius);
    onValueChanged.Invoke(direction, strength);
}

void UJoyStick::OnWidgetEndDrag(FPointerEventData& eventData) { LetGo(!eventData.isValid); }

void UJoyStick::LetGo(bool isInstant) {
    SetDragging(false);
    if (arrow_) arrow_->SetVisibility(EVisibility::Collapsed);
    if (autoResetHandle && handle_) handle_->SetPos(Position());
    FadeTo(defaultOpacity_, isInstant);
    onValueChanged.Invoke({}, 0);
}

}  // namespace Lumora
