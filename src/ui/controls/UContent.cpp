#include "ui/controls/UContent.h"

#include <set>
#include <utility>

#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "ui/core/AnimMgr.h"
#include "ui/widgets/EventListeners.h"

namespace Lumora {

namespace {

/// All enabled controls, in no particular order.
std::vector<UContent*> selectables;

bool IsSame(const Vector3& a, const Vector3& b) { return (a - b).SquaredLength() < 1e-10f; }

}  // namespace

// --- Life ---

void UContent::CacheInRuntime() {
    UComponent::CacheInRuntime();
    clickEventListener_ = &ClickEventListener::Get(GetObject());
}

void UContent::OnInit() {
    UComponent::OnInit();
    ClickEventListener& clicks = Clicks();
    clicks.onHover = {this, &UContent::OnHover};
    clicks.onUnhover = {this, &UContent::OnUnhover};
    clicks.onMove = {this, &UContent::OnMove};
    clicks.onPress = {this, &UContent::OnPress};
    clicks.onRelease = {this, &UContent::OnRelease};
    clicks.onClick = {this, &UContent::OnClick};
    clicks.onSelect = {this, &UContent::OnSelect};
    clicks.onDeselect = {this, &UContent::OnDeselect};
    clicks.onUpdateSelected = {this, &UContent::OnUpdateSelected};
}

void UContent::OnEnableInRuntime() {
    UComponent::OnEnableInRuntime();
    if (selectableIndex_ < 0) {
        selectableIndex_ = static_cast<int>(selectables.size());
        selectables.push_back(this);
    }
    isPointerDown_ = false;
    if (HasStarted()) DoStateTransition(OnUpdateState(), true);
}

void UContent::StartInRuntime() {
    UComponent::StartInRuntime();
    DoStateTransition(OnUpdateState(), true);
}

void UContent::OnDisableInRuntime() {
    if (selectableIndex_ >= 0) {
        selectables.back()->selectableIndex_ = selectableIndex_;
        selectables[static_cast<size_t>(selectableIndex_)] = selectables.back();
        selectables.pop_back();
        selectableIndex_ = -1;
    }
    InstantClearState();
    UComponent::OnDisableInRuntime();
}

void UContent::ClearEvent() {
    UComponent::ClearEvent();
    for (auto* event : {&onClick, &onInvalidClick, &onPress, &onRelease, &onHover, &onUnhover}) event->ClearListener();
    onFocus.ClearListener();
    onBlur.ClearListener();
    onMove.ClearListener();
}

void UContent::SetActiveQuickly(bool isShown) {
    ClearFadeTween();
    UComponent::SetActiveQuickly(isShown);
}
void UContent::SetActiveFastest(bool isShown) {
    ClearFadeTween();
    UComponent::SetActiveFastest(isShown);
}
void UContent::OnAnimationWrote() {
    UComponent::OnAnimationWrote();
    DoStateTransition(OnUpdateState(), false);
}

// --- State ---

void UContent::SetInteractable(bool isInteractable) {
    if (interactable_ == isInteractable) return;
    interactable_ = isInteractable;
    if (!interactable_) OnNonInteractable();
    DoStateTransition(OnUpdateState(), false);
}

void UContent::OnNonInteractable() {
    UnFocus();
    ClearFadeTween();
}

bool UContent::ShowsHover() { return UIConfig::Instance().interactivePlatform != EPlatform::Mobile; }

FText UContent::OnUpdateState() {
    if (!interactable_) return Defines::C_BTN_DISABLED;
    if (isPointerDown_) return Defines::C_BTN_PRESSED;
    if (isFocus_) return Defines::C_BTN_FOCUS;
    return isPointerInside_ && ShowsHover() ? Defines::C_BTN_HIGHLIGHT : Defines::C_BTN_NORMAL;
}

void UContent::DoStateTransition(FText state, bool isInstant) {
    if (GetObject().IsActive() && HasStarted()) TryChangePage(Defines::C_BTN, state, isInstant);
}

void UContent::EvaluateAndTransitionToState() {
    if (!Reacts()) return;
    DoStateTransition(OnUpdateState(), false);
    DoFadeTween();
}

void UContent::InstantClearState() {
    UnFocus();
    isPointerInside_ = isPointerDown_ = isFocus_ = false;
    ClearFadeTween();
    TryChangePage(Defines::C_BTN, OnUpdateState(), true);
}

// --- Scale and opacity ---

namespace {
float Moderate(float factor) { return engine::Clamp(factor, 0.5f, 1.5f); }
}  // namespace

void UContent::SetPressScaleValue(float factor) { pressScaleValue_ = Moderate(factor); }
void UContent::SetPressAlphaValue(float factor) { pressAlphaValue_ = Moderate(factor); }
void UContent::SetHoverScaleValue(float factor) { hoverScaleValue_ = Moderate(factor); }
void UContent::SetHoverAlphaValue(float factor) { hoverAlphaValue_ = Moderate(factor); }

void UContent::DoFadeTween() {
    auto factor = [&](float pressed, float hovered) { return isPointerDown_ ? pressed : isPointerInside_ ? hovered : 1.0f; };
    const FTweenData tween{UIConfig::Instance().buttonFadeDuration};

    // A control that is hidden by its scale or its opacity stays hidden.
    if ((pressScaleValue_ != 1 || hoverScaleValue_ != 1) && !IsSame(GetTransform().LocalScale(), {})) {
        Vector3 target = OriginLocalScale() * factor(pressScaleValue_, hoverScaleValue_);
        AnimMgr::Kill(GetObject(), AnimMgr::SCALE_ID);
        if (!IsSame(GetTransform().LocalScale(), target)) AnimMgr::Scale(GetObject(), AnimMgr::SCALE_ID, target, tween);
    }
    if ((pressAlphaValue_ != 1 || hoverAlphaValue_ != 1) && RenderOpacity() != 0) {
        float target = engine::Clamp01(OriginRenderOpacity() * factor(pressAlphaValue_, hoverAlphaValue_));
        AnimMgr::Kill(GetObject(), AnimMgr::OPACITY_ID);
        if (RenderOpacity() != target) AnimMgr::DoAlpha(*this, AnimMgr::OPACITY_ID, target, tween);
    }
}

void UContent::ClearFadeTween() {
    // A control that is hidden by its scale or its opacity stays hidden, unless a new page has just begun to show it.
    if (pressScaleValue_ != 1 || hoverScaleValue_ != 1) {
        const bool isChanging = AnimMgr::IsTweening(GetObject(), AnimMgr::SCALE_ID);
        AnimMgr::Kill(GetObject(), AnimMgr::SCALE_ID);
        if (isChanging || !IsSame(GetTransform().LocalScale(), {})) GetTransform().SetLocalScale(OriginLocalScale());
    }
    if (pressAlphaValue_ != 1 || hoverAlphaValue_ != 1) {
        const bool isChanging = AnimMgr::IsTweening(GetObject(), AnimMgr::OPACITY_ID);
        AnimMgr::Kill(GetObject(), AnimMgr::OPACITY_ID);
        if (isChanging || RenderOpacity() != 0) SetRenderOpacity(OriginRenderOpacity());
    }
}

// --- Events ---

void UContent::OnPress(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left) return;
    isPointerDown_ = true;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    TryFocus(eventData);
    onPress.Invoke(this, eventData);
    PlaySound(enabledPressSound, pressSoundUrl, &UIConfig::pressSoundUrl);
    InvokeCallback(EInvokeTime::Pressed, false);
}

void UContent::OnRelease(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left) return;
    isPointerDown_ = false;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    onRelease.Invoke(this, eventData);
    InvokeCallback(EInvokeTime::Released, false);
}

void UContent::OnClick(FPointerEventData& eventData) {
    if (eventData.Button() != EInputButton::Left || !IsActiveAndEnabled()) return;
    if (interactable_) return TellOfClick(eventData);
    onInvalidClick.Invoke(this, eventData);
    if (IsAlive()) ExplainInvalidClick();
    if (IsAlive()) InvokeCallback(EInvokeTime::InvalidClick, false);
}
void UContent::TellOfClick(FPointerEventData& eventData) {
    onClick.Invoke(this, eventData);
    TryPlayClickSound();
    InvokeCallback(EInvokeTime::Click, false);
}

void UContent::OnHover(FPointerEventData& eventData) {
    isPointerInside_ = true;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    onHover.Invoke(this, eventData);
    PlaySound(enabledHoverSound, hoverSoundUrl, &UIConfig::hoverSoundUrl);
    InvokeCallback(EInvokeTime::Hover, false);
}

void UContent::OnUnhover(FPointerEventData& eventData) {
    isPointerInside_ = false;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    onUnhover.Invoke(this, eventData);
    InvokeCallback(EInvokeTime::Unhover, false);
}

void UContent::OnSelect(FBaseEventData&) {
    BaseEventListener::focusUIInput = isFocus_ = true;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    onFocus.Invoke(this);
    InvokeCallback(EInvokeTime::Focus, false);
}

void UContent::OnDeselect(FBaseEventData&) {
    BaseEventListener::focusUIInput = isFocus_ = false;
    EvaluateAndTransitionToState();
    if (!Reacts()) return;
    onBlur.Invoke(this);
    InvokeCallback(EInvokeTime::Blur, false);
}

// --- Drags ---

void UContent::OnSetDraggable(bool isForced) {
    if (FollowsPointer()) ListenToDrags(GetObject());
    else UComponent::OnSetDraggable(isForced);
}
void UContent::OnWidgetInitDrag(FPointerEventData& eventData) {
    if (FollowsPointer() && !Draggable()) OnFollowInit(eventData);
    else UComponent::OnWidgetInitDrag(eventData);
}
void UContent::OnWidgetBeginDrag(FPointerEventData& eventData) {
    if (FollowsPointer() && !Draggable()) return OnFollowBegin(eventData);
    UComponent::OnWidgetBeginDrag(eventData);
    EvaluateAndTransitionToState();
}
void UContent::OnWidgetDrag(FPointerEventData& eventData) {
    if (FollowsPointer() && !Draggable()) OnFollow(eventData);
    else UComponent::OnWidgetDrag(eventData);
}
void UContent::OnWidgetEndDrag(FPointerEventData& eventData) {
    if (FollowsPointer() && !Draggable()) return OnFollowEnd(eventData);
    UComponent::OnWidgetEndDrag(eventData);
    EvaluateAndTransitionToState();
}

void UContent::PlaySound(bool isOn, const std::string& own, std::string UIConfig::* configured) const {
    if (!isOn || disableAllTweenEffect) return;
    const std::string& sound = own.empty() ? UIConfig::Instance().*configured : own;
    if (!sound.empty()) onPlaySound(sound);
}

// --- Selection and navigation ---

void UContent::Focus() {
    if (interactable_) engine::EventSystem::Get().Select(&GetObject());
}
void UContent::UnFocus() {
    if (engine::EventSystem::Get().Selected() == &GetObject()) GlobalUnFocus();
}
void UContent::GlobalUnFocus() {
    BaseEventListener::focusUIInput = false;
    engine::EventSystem::Get().Select(nullptr);
}

void UContent::TryFocus(FPointerEventData& eventData) {
    if (interactable_ && navigation_.mode != FNavigation::EMode::None) eventData.SetSelectedObject(&GetObject());
}

void UContent::SetNavigation(const FNavigation& navigation) {
    if (navigation_ == navigation) return;
    navigation_ = navigation;
    DoStateTransition(OnUpdateState(), false);
}

bool UContent::IsNavigable() const { return Reacts() && IsRaycastable() && !IsSame(GetTransform().Scale(), {}); }

std::vector<UContent*> UContent::AllSelectables() { return selectables; }

void UContent::OnMove(FAxisEventData& eventData) {
    onMove.Invoke(this, eventData);
    if (eventData.Used()) return;
    UContent* next = FindSelectable(eventData.MoveDir());
    if (next && next->IsActiveAndEnabled()) eventData.SetSelectedObject(&next->GetObject());
}

UContent* UContent::FindSelectable(EMoveDirection direction) {
    switch (direction) {
        case EMoveDirection::Left: return FindSelectableOnLeft();
        case EMoveDirection::Up: return FindSelectableOnUp();
        case EMoveDirection::Right: return FindSelectableOnRight();
        case EMoveDirection::Down: return FindSelectableOnDown();
        case EMoveDirection::None: break;
    }
    return nullptr;
}

namespace {

UContent* NeighbourOf(const FNavigation& navigation, EMoveDirection direction) {
    switch (direction) {
        case EMoveDirection::Left: return navigation.selectOnLeft.Get();
        case EMoveDirection::Up: return navigation.selectOnUp.Get();
        case EMoveDirection::Right: return navigation.selectOnRight.Get();
        case EMoveDirection::Down: return navigation.selectOnDown.Get();
        case EMoveDirection::None: break;
    }
    return nullptr;
}

}  // namespace

UContent* UContent::FindNeighbour(EMoveDirection direction) {
    using EMode = FNavigation::EMode;
    if (navigation_.IsExplicit()) {
        // Skips neighbours that can't have the focus, and goes on in the same direction. `visited` ends the search if they form a circle.
        std::set<const UContent*> visited{this};
        for (UContent* next = NeighbourOf(navigation_, direction); next; next = NeighbourOf(next->navigation_, direction)) {
            if (next->IsNavigable()) return next;
            if (!visited.insert(next).second) return nullptr;
            if (!next->navigation_.IsExplicit()) return next->FindSelectable(direction);
        }
        return nullptr;
    }
    bool isLevel = direction == EMoveDirection::Left || direction == EMoveDirection::Right;
    if (navigation_.mode != EMode::Automatic && navigation_.mode != (isLevel ? EMode::Horizontal : EMode::Vertical)) return nullptr;
    bool isPositive = direction == EMoveDirection::Right || direction == EMoveDirection::Up;
    float sign = isPositive ? 1.0f : -1.0f;
    return FindSelectable(GetTransform().DirectionToWorld(isLevel ? Vector3(sign, 0) : Vector3(0, sign)));
}

namespace {

/// Returns the point on a rectangle's edge in a direction from its middle, in the rectangle's space; for the direction 0 its middle.
Vector3 PointOnEdge(const engine::RectTransform* rect, Vector2 direction) {
    if (!rect) return {};
    float longer = std::max(std::abs(direction.x), std::abs(direction.y));
    if (longer > 0) direction = direction / longer;
    const engine::Rect& area = rect->GetRect();
    return area.Center() + Vector2{direction.x * area.width, direction.y * area.height} * 0.5f;
}

}  // namespace

UContent* UContent::FindSelectable(Vector3 direction) const {
    direction = direction.Normalized();
    Vector3 start = GetTransform().ToWorld(PointOnEdge(GetRectTransform(), GetTransform().DirectionToLocal(direction).XY()));
    UContent* best = nullptr;
    float bestScore = 0;
    for (UContent* other : selectables) {
        if (other == this || other->navigation_.mode == FNavigation::EMode::None || !other->IsNavigable()) continue;
        Vector3 way = other->GetTransform().ToWorld(PointOnEdge(other->GetRectTransform(), {})) - start;
        float ahead = Dot(direction, way);
        if (ahead <= 0) continue;
        float score = ahead / way.SquaredLength();  // higher for controls that are near, and straight ahead
        if (best && score <= bestScore) continue;
        best = other;
        bestScore = score;
    }
    return best;
}

}  // namespace Lumora
