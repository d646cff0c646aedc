#include "ui/containers/UBaseScrollTool.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/Time.h"
#include "ui/controls/ButtonDrag.h"
#include "ui/core/UpdateMgr.h"
#include "ui/core/Utils.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

using engine::Rect;
using engine::Vector2;

namespace {

constexpr float REST = 0.01f;
/// The highest speed, in units per second, at which the player can still aim at a button in the content. At this speed, the button moves by half its
/// height while his finger comes down.
constexpr float AIMABLE_SPEED = 300;
constexpr EAxis SCROLL_AXES[] = {EAxis::Horizontal, EAxis::Vertical};

bool IsZero(Vector2 v) { return engine::Dot(v, v) < 1e-10f; }
float WithoutRests(float distance) { return std::abs(distance) <= REST ? 0 : distance; }

}  // namespace

// --- Its life ---

void UBaseScrollTool::Init(UWidget* owner, engine::RectTransform* view, engine::RectTransform* content, engine::Callback<> onSetScrollType) {
    widget_ = owner;
    viewRect_ = view;
    content_ = content;
    onSetScrollType_ = std::move(onSetScrollType);
    updateScroll_ = engine::Callback<>(owner, [this] { UpdateScroll(); });
    OnSetScrollType(scrollType_, true);
}

void UBaseScrollTool::Enable() {
    UpdateMgr::RegisterForLateUpdate(updateScroll_);
    SetLazyTick();
    ticks_ = 0;
    Wake();
}

void UBaseScrollTool::Disable() {
    UpdateMgr::UnRegisterForLateUpdate(updateScroll_);
    Stop();
    isDragging_ = false;
    FPointerEventData nothing;
    EndParentDrag(nothing);  // else the outer list would stay where the finger left it, and wait for more
    draggableParent_ = nullptr;
}

void UBaseScrollTool::End() {
    UpdateMgr::UnRegisterForLateUpdate(updateScroll_);
    widget_ = nullptr;
    viewRect_ = nullptr;
    content_ = nullptr;
    onSetScrollType_ = {};
    onValueChanged.ClearListener();
    onScrollEnd.ClearListener();
}

bool UBaseScrollTool::IsValid() const { return content_ && viewRect_ && ExtensionMethod::IsNoZero(viewRect_->Scale()); }

bool UBaseScrollTool::NeedScrollable() const {
    if (!IsValid()) return false;
    const Rect &content = content_->GetRect(), &view = viewRect_->GetRect();
    return (IsHorizontal() && content.width > view.width) || (IsVertical() && content.height > view.height);
}

bool UBaseScrollTool::ApplyScrollType(EScrollType type, bool isForced) {
    const bool isNew = type != scrollType_;
    scrollType_ = type;
    if (!IsValid() || (!isNew && !isForced)) return false;

    Vector2 size = content_->GetRect().Size();
    const bool fillsWidth = type == EScrollType::Vertical, fillsHeight = type == EScrollType::Horizontal;
    content_->SetAnchors({0, fillsHeight ? 0.0f : 1.0f}, {fillsWidth ? 1.0f : 0.0f, 1});
    content_->SetSizeDelta({fillsWidth ? 0 : size.x, fillsHeight ? 0 : size.y});
    content_->SetPivot({0, 1});
    content_->SetAnchoredPosition({});
    onSetScrollType_();
    OnSetProperty();
    UpdateBounds();
    Wake();
    return true;
}

void UBaseScrollTool::OnSetProperty() {
    if (widget_) widget_->SetLayoutDirty();
}

// --- The update of a frame ---

void UBaseScrollTool::UpdateScroll() {
    OnUpdateScroll();
    if (!IsValid() || !IsScrollable()) return;
    if (ticks_ < tickInterval_) {
        ++ticks_;
        return;
    }
    ticks_ = 0;
    if (IsAtRest()) return;

    UpdateBounds();
    const Vector2 offset = CalculateOffset({});
    const float seconds = engine::Time::UnscaledDelta();
    if (seconds > 0) {  // in a frame that takes no time nothing moves, but that doesn't mean rest
        if (!scrollDisabled) CalculateScrollPosition(offset, seconds);
        if (!IsValid()) return;  // a listener that was told of a new page has destroyed the content
        if (isDragging_ && inertia_) EstimateVelocity(seconds);
    }

    const bool isStill = Utils::Compare(ContentPosition(), prevPosition_) && Utils::Compare(contentBounds_, prevContentBounds_) &&
                         Utils::Compare(viewBounds_, prevViewBounds_);
    if (!isStill) {
        SetDefaultTick();
        if (!isScrolling_) {
            isScrolling_ = true;
            OnScrollStart();
        }
        OnScrolling(offset);
        UpdatePrevData();
        onValueChanged.Invoke(NormalizedPosition());
        return;
    }
    // Content that stands still needn't be at rest: while it springs back, it stands still for a moment where it turns round.
    const bool hasCome = seconds > 0 && !isDragging_ && (scrollDisabled || !HasVelocity());
    if (hasCome && isScrolling_) {
        isScrolling_ = false;
        SetLazyTick();
        OnScrollEnd();
        onScrollEnd.Invoke();
    }
    hasRested_ = hasCome && IsZero(offset);
    if (hasRested_) rested_ = Look();
}

bool UBaseScrollTool::IsAtRest() const { return hasRested_ && !IsMoving() && Look() == rested_; }

UBaseScrollTool::Seen UBaseScrollTool::Look() const {
    if (!IsValid()) return {};
    return {viewRect_->Version(), content_->Version(), viewRect_->GetRect().Size(), content_->GetRect().Size()};
}

void UBaseScrollTool::CalculateScrollPosition(Vector2 offset, float seconds) {
    const Vector2 snap = CalculateSnapOffset();
    if (!IsValid() || isDragging_ || (IsZero(offset) && !HasVelocity() && IsZero(snap))) return;
    const Gliding gliding{StopThreshold, elasticity_, decelerationRate_};
    Vector2 position = ContentPosition();
    for (EAxis axis : SCROLL_AXES) {
        float &place = Along(position, axis), &speed = Along(velocity_, axis);
        const float way = Along(snap, axis), wayBack = movementType_ == EMovementType::Elastic ? Along(offset, axis) : 0;
        if (way != 0) gliding.Spring(place, place + way, speed, seconds);
        else if (wayBack != 0) gliding.Spring(place, place + wayBack, speed, seconds);
        else if (inertia_) gliding.Coast(place, speed, seconds);
        else speed = 0;
    }
    if (movementType_ == EMovementType::Clamped) {
        const Vector2 correction = CalculateOffset(position - ContentPosition());
        position += correction;
        for (EAxis axis : SCROLL_AXES)
            if (Along(correction, axis) != 0) Along(velocity_, axis) = 0;  // at its edge the content has come to rest
    }
    SetContentAnchoredPosition(position);
}

void UBaseScrollTool::EstimateVelocity(float seconds) {
    const Vector2 way = ContentPosition() - prevPosition_;
    for (EAxis axis : SCROLL_AXES) Gliding::Follow(Along(velocity_, axis), Along(way, axis), seconds, maxVelocity_);
}

void UBaseScrollTool::UpdatePrevData() {
    if (!content_) return;
    prevPosition_ = ContentPosition();
    prevContentBounds_ = contentBounds_;
    prevViewBounds_ = viewBounds_;
}

void UBaseScrollTool::ReturnToView() {
    if (!IsValid() || isDragging_) return;
    UpdateBounds();
    const Vector2 offset = CalculateOffset({});
    const bool isGone = std::abs(offset.x) >= viewBounds_.width || std::abs(offset.y) >= viewBounds_.height;
    if (IsZero(offset) || (!isGone && !scrollDisabled)) return;
    Stop();
    SetDefaultTick();
    SetContentAnchoredPosition(ContentPosition() + offset);
}

// --- Bounds and positions ---

void UBaseScrollTool::UpdateBounds() {
    if (!IsValid()) return;
    viewBounds_ = viewRect_->GetRect();

    // Computes each edge separately, and not through world space: rounding would leave the content slightly beside the view's edge.
    const Rect& rect = content_->GetRect();
    const Vector2 place = content_->LocalPosition().XY(), scale = content_->LocalScale().XY();
    Vector2 low{place.x + rect.x * scale.x, place.y + rect.y * scale.y};
    contentEnd_ = {place.x + rect.Right() * scale.x, place.y + rect.Top() * scale.y};
    // Smaller content counts as large as its view; it grows away from its pivot.
    const auto grow = [](float& from, float& to, float viewSize, float pivot) {
        const float missing = std::max(viewSize - (to - from), 0.0f);
        from -= missing * pivot;
        to += missing * (1 - pivot);
    };
    grow(low.x, contentEnd_.x, viewBounds_.width, content_->Pivot().x);
    grow(low.y, contentEnd_.y, viewBounds_.height, content_->Pivot().y);
    contentBounds_ = {low.x, low.y, contentEnd_.x - low.x, contentEnd_.y - low.y};
}

Vector2 UBaseScrollTool::CalculateOffset(Vector2 delta) const {
    Vector2 offset;
    if (disabledEdgeSnap_) return offset;
    if (IsHorizontal()) {
        const float left = contentBounds_.x - padding_.left + delta.x, right = contentEnd_.x + padding_.right + delta.x;
        if (viewBounds_.x < left) offset.x = viewBounds_.x - left;
        else if (viewBounds_.Right() > right) offset.x = viewBounds_.Right() - right;
    }
    if (IsVertical()) {
        const float top = contentEnd_.y + padding_.top + delta.y, bottom = contentBounds_.y - padding_.bottom + delta.y;
        if (viewBounds_.Top() > top) offset.y = viewBounds_.Top() - top;
        else if (viewBounds_.y < bottom) offset.y = viewBounds_.y - bottom;
    }
    return {WithoutRests(offset.x), WithoutRests(offset.y)};
}

Vector2 UBaseScrollTool::ContentPosition() const { return content_->AnchoredPosition().XY(); }

void UBaseScrollTool::SetContentAnchoredPosition(Vector2 position) {
    if (!content_) return;
    const engine::Vector3 old = content_->AnchoredPosition();
    if (!IsHorizontal()) position.x = old.x;
    if (!IsVertical()) position.y = old.y;
    if (IsZero(position - old.XY())) return;
    content_->SetAnchoredPosition({position.x, position.y, old.z});
    UpdateBounds();
}

engine::Vector4 UBaseScrollTool::GetContentViewRange() const {
    const float left = viewBounds_.x - contentBounds_.x, top = contentBounds_.Top() - viewBounds_.Top();
    return {std::max(left, 0.0f), std::max(top, 0.0f), std::max(left + viewBounds_.width, 0.0f), std::max(top + viewBounds_.height, 0.0f)};
}

float UBaseScrollTool::NormalizedPosition(EAxis axis) const {
    const float from = Along(Vector2{viewBounds_.x - contentBounds_.x, viewBounds_.y - contentBounds_.y}, axis);
    const float viewSize = Along(viewBounds_.Size(), axis), contentSize = Along(contentBounds_.Size(), axis);
    if (contentSize > viewSize && !engine::Approximately(contentSize, viewSize)) return from / (contentSize - viewSize);
    // Content that fits into the view counts as scrolled to its beginning: the left, and the top.
    return from > (axis == EAxis::Horizontal ? REST : -REST) ? 1.0f : 0.0f;
}

void UBaseScrollTool::SetNormalizedPosition(float value, EAxis axis) {
    if (!IsValid() || !IsScrollable()) return;
    UpdateBounds();
    const float hidden = Along(contentBounds_.Size() - viewBounds_.Size(), axis);
    const float way = Along(Vector2{viewBounds_.x - contentBounds_.x, viewBounds_.y - contentBounds_.y}, axis) - hidden * value;
    if (std::abs(way) <= REST) return;
    const engine::Vector3 position = content_->LocalPosition();
    Vector2 place = position.XY();
    Along(place, axis) += way;
    content_->SetLocalPosition({place, position.z});
    Along(velocity_, axis) = 0;
    UpdateBounds();
    SetDefaultTick();  // so that the items at the new place appear in this frame
}

void UBaseScrollTool::SetNormalizedPosition(Vector2 position) {
    SetNormalizedPosition(position.x, EAxis::Horizontal);
    SetNormalizedPosition(position.y, EAxis::Vertical);
    SetDefaultTick();
    UpdateScroll();
}

// --- Motion by code ---

bool UBaseScrollTool::HasVelocity() const { return !IsZero(velocity_); }

void UBaseScrollTool::Stop() {
    velocity_ = {};
    CancelAutoSnap();
}

Vector2 UBaseScrollTool::WayTo(Vector2 target) const {
    const Vector2 way = target - ContentPosition();
    return {IsHorizontal() ? WithoutRests(way.x) : 0, IsVertical() ? WithoutRests(way.y) : 0};
}

Vector2 UBaseScrollTool::CalculateSnapOffset() {
    if (!isSnappingToTarget_) return {};
    const Vector2 way = WayTo(targetPos_);
    if (IsZero(way)) isSnappingToTarget_ = false;
    return way;
}

void UBaseScrollTool::GoToPos(Vector2 position, bool isInstant) {
    if (!IsValid() || !IsScrollable() || !std::isfinite(position.x) || !std::isfinite(position.y)) return;
    UpdateBounds();
    const Vector2 target = position + CalculateOffset(position - ContentPosition());
    targetPos_ = {IsHorizontal() ? target.x : 0, IsVertical() ? target.y : 0};
    if (IsZero(WayTo(targetPos_))) return;

    CancelAutoSnap();
    SetDefaultTick();
    if (isInstant || scrollDisabled) {
        velocity_ = {};
        contentStart_ += WayTo(targetPos_);  // a drag goes on from the new place
        SetContentAnchoredPosition(targetPos_);
        UpdateScroll();
        if (isDragging_) velocity_ = {};  // the jump isn't a motion of the finger
    } else {
        isSnappingToTarget_ = true;
    }
}

// --- Wheel and finger ---

void UBaseScrollTool::OnScroll(FPointerEventData& eventData) {
    if (!IsValid() || !IsScrollable() || scrollDisabled) return;
    SetDefaultTick();
    Wake();
    UpdateBounds();
    if (customScrollWheel) return;
    // The speed of content that glides to a target doesn't come from the wheel, so it isn't added to the wheel's.
    const Vector2 coasting = isSnappingToTarget_ ? Vector2{} : velocity_;
    Stop();

    const Vector2 wheel = eventData.ScrollDelta();
    const bool isSideways = std::abs(wheel.x) > std::abs(wheel.y);
    Vector2 step{wheel.x, -wheel.y};
    if (scrollType_ == EScrollType::Vertical) step = {0, isSideways ? wheel.x : -wheel.y};
    if (scrollType_ == EScrollType::Horizontal) step = {std::abs(wheel.y) > std::abs(wheel.x) ? wheel.y : wheel.x, 0};
    step *= scrollSensitivity_;

    const Vector2 correction = movementType_ == EMovementType::Clamped ? CalculateOffset(step) : Vector2{};
    // Quick steps of the wheel add up: the content hasn't yet gone all the way that the earlier ones gave it.
    const bool goesOn = coasting.x * step.x + coasting.y * step.y > 0;
    if (inertia_ && IsZero(correction)) velocity_ = step * 10 + (goesOn ? coasting : Vector2{});
    else SetContentAnchoredPosition(ContentPosition() + step + correction);
}

bool UBaseScrollTool::IsDrivenBy(const FPointerEventData& eventData) const {
    return eventData.Button() == EInputButton::Left && IsValid() && IsScrollable() && !scrollDisabled;
}

bool UBaseScrollTool::ToViewSpace(const FPointerEventData& eventData, Vector2& place) const {
    return viewRect_ && viewRect_->ScreenToLocal(eventData.Position(), eventData.PressEventCamera(), place);
}

void UBaseScrollTool::OnInitializePotentialDrag(FPointerEventData& eventData) {
    if (dragBubble_ && widget_) {
        draggableParent_ = ButtonDrag::FindBubbleWidget(*widget_);
        if (draggableParent_) draggableParent_->OnBubbleInitDrag(eventData);
    }
    if (eventData.Button() != EInputButton::Left) return;
    // A press that stops fast content is meant for the content: the button below it was not there when the player decided to press.
    if (velocity_.Length() > AIMABLE_SPEED && eventData.PointerData()) eventData.PointerData()->clickTarget = nullptr;
    velocity_ = {};
}

void UBaseScrollTool::OnBeginDrag(FPointerEventData& eventData) {
    isParentDragged_ = dragBubble_ && draggableParent_;
    if (isParentDragged_) draggableParent_->OnBubbleBeginDrag(eventData);
    if (!IsDrivenBy(eventData) || !ToViewSpace(eventData, pointerStart_)) return;
    UpdateBounds();
    SetDefaultTick();
    contentStart_ = ContentPosition();
    isDragging_ = true;
}

void UBaseScrollTool::PassOnDrag(FPointerEventData& eventData) {
    if (isParentDragged_ && draggableParent_) draggableParent_->OnBubbleDrag(eventData);
}

void UBaseScrollTool::EndParentDrag(FPointerEventData& eventData) {
    if (std::exchange(isParentDragged_, false) && draggableParent_) draggableParent_->OnBubbleEndDrag(eventData);
}

void UBaseScrollTool::OnDrag(FPointerEventData& eventData) {
    PassOnDrag(eventData);
    Vector2 pointer;
    if (!isDragging_ || !IsDrivenBy(eventData) || !ToViewSpace(eventData, pointer)) return;
    CancelAutoSnap();
    UpdateBounds();

    Vector2 position = contentStart_ + pointer - pointerStart_;
    const Vector2 offset = CalculateOffset(position - ContentPosition());
    position += offset;
    if (movementType_ == EMovementType::Elastic)
        position -= Vector2{Gliding::Resistance(offset.x, viewBounds_.width), Gliding::Resistance(offset.y, viewBounds_.height)};
    SetContentAnchoredPosition(position);
}

void UBaseScrollTool::OnEndDrag(FPointerEventData& eventData) {
    EndParentDrag(eventData);
    // An event that isn't valid ends a drag, too: it comes when the focus is lost, or when a second finger goes down.
    if (!eventData.isValid || eventData.Button() == EInputButton::Left) isDragging_ = false;
}

}  // namespace Lumora
