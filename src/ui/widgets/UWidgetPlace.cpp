// The part of `UWidget` for position and size, layout, fitting to the screen, relations, states of `FController`s and bound methods.
#include <algorithm>

#include "ui/controls/UComponent.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/ExtensionMethod.h"
#include "ui/core/FRelation.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/Utils.h"
#include "ui/widgets/AttrCtrl.h"
#include "ui/widgets/FCallback.h"
#include "ui/widgets/FController.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

// --- Place and size ----------------------------------------------------------------------------------------------------

engine::RectTransform* UWidget::GetRectTransform() const { return dynamic_cast<engine::RectTransform*>(&GetTransform()); }

Vector2 UWidget::RectSize() const {
    const engine::RectTransform* rect = GetRectTransform();
    return rect ? rect->GetRect().Size() : Vector2();
}

void UWidget::SetPos(const Vector3& position) {
    GetTransform().SetPosition(position);
    InvokePosChanged();
}

void UWidget::SetLocalPos(const Vector3& position) {
    GetTransform().SetLocalPosition(position);
    InvokePosChanged();
}

Vector3 UWidget::AnchoredPosition() const {
    const engine::RectTransform* rect = GetRectTransform();
    return rect ? rect->AnchoredPosition() : Vector3();
}

void UWidget::SetAnchoredPosition(Vector2 position) {
    if (engine::RectTransform* rect = GetRectTransform()) rect->SetAnchoredPosition({position, rect->AnchoredPosition().z});
    InvokePosChanged();
}

Vector2 UWidget::SizeDelta() const {
    const engine::RectTransform* rect = GetRectTransform();
    return rect ? rect->SizeDelta() : Vector2();
}

void UWidget::SetSizeDelta(Vector2 size) {
    if (engine::RectTransform* rect = GetRectTransform()) rect->SetSizeDelta(size);
}
void UWidget::SetSize(Vector2 size) {
    if (engine::RectTransform* rect = GetRectTransform()) rect->SetSize(size);
}
void UWidget::SetSizeX(float width) {
    if (engine::RectTransform* rect = GetRectTransform()) rect->SetWidth(width);
}
void UWidget::SetSizeY(float height) {
    if (engine::RectTransform* rect = GetRectTransform()) rect->SetHeight(height);
}

Vector3 UWidget::OriginAnchoredLocalPos() const {
    const engine::RectTransform* rect = GetRectTransform();
    if (!rect) return originLocalPos_;
    const engine::Object* above = GetObject().Parent();
    const auto* parent = above ? dynamic_cast<const engine::RectTransform*>(&above->GetTransform()) : nullptr;
    const Vector2 around = parent ? parent->GetRect().Size() : Vector2(), span = origin_.anchorMax - origin_.anchorMin;
    // Not the present size: a widget that has grown since then is still anchored at the same point.
    const Vector2 size = origin_.sizeDelta + Vector2(span.x * around.x, span.y * around.y);
    return Utils::AnchoredPositionToLocalPosition(*rect, origin_.anchoredPosition, origin_.sizeDelta, origin_.anchorMin, origin_.pivot, size);
}

void UWidget::InvokePosChanged() {
    ConstrainToScreen();
    onPosChanged.Invoke(this);
}

void UWidget::InvokeSizeChanged() {
    ConstrainToScreen();
    onSizeChanged.Invoke(this);
}

void UWidget::InvokePosAndSizeChanged() {
    ConstrainToScreen();
    CacheOriginPos();
    if (slideOffset != Vector3()) GetTransform().SetLocalPosition(originLocalPos_ + slideOffset);
    onPosChanged.Invoke(this);
    onSizeChanged.Invoke(this);
}

void UWidget::OnRectChanged() {
    Vector2 size = RectSize();
    if ((size - lastSize_).SquaredLength() < 1e-10f) return;
    lastSize_ = size;
    InvokeSizeChanged();
    if (GetObject().IsActive() && !CanvasUpdateMgr::IsRebuildingLayout()) SetLayoutDirty();  // also while it is hidden
}

// --- Layout ------------------------------------------------------------------------------------------------------------

void UWidget::SetLayoutDirty() {
    if (!ignoreLayout_ || IsRootLayoutWidget()) CanvasUpdateMgr::RegisterWidgetForLayoutRebuild(this);
}

void UWidget::IgnoreLayoutDirty() {
    if (!ignoreLayout_ || IsRootLayoutWidget()) CanvasUpdateMgr::UnRegisterWidgetForLayoutRebuild(this);
}

void UWidget::SetIgnoreLayout(bool isIgnored) {
    if (ignoreLayout_ == isIgnored) return;
    ignoreLayout_ = isIgnored;
    if (IsActiveAndEnabled()) CanvasUpdateMgr::RegisterWidgetForLayoutRebuild(this);  // the other widgets of the layout close or open the gap
}

void UWidget::SetIndependentLayout(bool isIndependent) {
    if (independentLayout_ == isIndependent) return;
    independentLayout_ = isIndependent;
    if (IsActiveAndEnabled()) CanvasUpdateMgr::RegisterWidgetForLayoutRebuild(this);
}

float UWidget::GetPreferredWidth(float) { return RectSize().x; }
float UWidget::GetPreferredHeight(float) { return RectSize().y; }

namespace {

float Bounded(float preferred, float low, float high, float extension) {
    return (high <= low ? std::max(low, preferred) : engine::Clamp(preferred, low, high)) + extension;
}

}  // namespace

float UWidget::GetTargetWidth(float crossSize) {
    return adaptiveWidth_ ? Bounded(GetPreferredWidth(crossSize), minWidth_, maxWidth_, widthExtension_) : RectSize().x;
}
float UWidget::GetTargetHeight(float crossSize) {
    return adaptiveHeight_ ? Bounded(GetPreferredHeight(crossSize), minHeight_, maxHeight_, heightExtension_) : RectSize().y;
}
void UWidget::TakeTargetSize() {
    const float width = GetTargetWidth(-1);
    if (!engine::Approximately(width, RectSize().x)) SetSizeX(width);
    const float height = GetTargetHeight(-1);
    if (!engine::Approximately(height, RectSize().y)) SetSizeY(height);
}

// --- Fitting to the screen ---------------------------------------------------------------------------------------------

void UWidget::InitScreenAdapter() {
    if (useSafeArea_) ScreenMgr::RegisterForSafeAreaAdaptor(this);
    if (useBackgroundFilled_) ScreenMgr::RegisterForResolutionAdaptor(this);
}

void UWidget::ClearScreenAdapter() {
    if (useSafeArea_) ScreenMgr::UnRegisterForSafeAreaAdaptor(this);
    if (useBackgroundFilled_) ScreenMgr::UnRegisterForResolutionAdaptor(this);
}

void UWidget::SetUseSafeArea(bool isOn) {
    if (useSafeArea_ == isOn) return;
    useSafeArea_ = isOn;
    if (isOn) ScreenMgr::RegisterForSafeAreaAdaptor(this);
    else ScreenMgr::UnRegisterForSafeAreaAdaptor(this);
}

void UWidget::SetUseBackgroundFilled(bool isOn) {
    if (useBackgroundFilled_ == isOn) return;
    useBackgroundFilled_ = isOn;
    if (isOn) ScreenMgr::RegisterForResolutionAdaptor(this);
    else ScreenMgr::UnRegisterForResolutionAdaptor(this);
}

void UWidget::UpdateSizeWithSafeArea() {
    engine::RectTransform* rect = GetRectTransform();
    if (!rect) return;
    auto [low, high] = ScreenMgr::GetSafeAreaAnchor(enabledTopSafeArea, enabledBottomSafeArea, enabledLeftSafeArea, enabledRightSafeArea);
    ExtensionMethod::AnchorFill(*rect, low, high);
    CacheOriginPos();  // animations return to this position
}

void UWidget::UpdateScreenAdaptor() {
    engine::RectTransform* rect = GetRectTransform();
    Vector2 size = RectSize(), canvas = ScreenMgr::CanvasSize();
    if (!rect || size.x <= 0 || size.y <= 0) return;
    float cover = std::max(canvas.x / size.x, canvas.y / size.y);
    Vector2 middle{0.5f, 0.5f};
    rect->SetAnchors(middle, middle);
    rect->SetSize(size);  // a widget that fills its parent has lost its size with its anchors
    rect->SetPivot(middle);
    rect->SetPosition(RootPosition());
    rect->SetLocalScale({cover, cover, 1});
}

void UWidget::SetEnabledConstrainToScreen(bool isOn) {
    if (enabledConstrainToScreen_ == isOn) return;
    enabledConstrainToScreen_ = isOn;
    ConstrainToScreen();
}

void UWidget::ConstrainToScreen() {
    engine::RectTransform* rect = enabledConstrainToScreen_ ? GetRectTransform() : nullptr;
    if (!rect) return;
    Vector3 scale = rect->LocalScale(), whole{1, 1, 1};
    rect->SetLocalScale(whole);  // an opening animation may still scale it, but its full size has to fit
    Utils::ConstrainToRootCanvas(*rect);
    rect->SetLocalScale(scale);
}

// --- Relations ---------------------------------------------------------------------------------------------------------

void UWidget::OnRelationInit() {
    for (const auto& relation : std::vector(relations_)) relation->Init(this);
}

void UWidget::AddRelation(UWidget* target, ERelationType type, bool usePercentage) {
    auto relation = std::make_shared<FRelation>();
    relation->DynamicInit(this, target, type, usePercentage);
    relations_.push_back(std::move(relation));
}

void UWidget::RemoveRelation(UWidget* target, ERelationType type, bool usePercentage) {
    std::erase_if(relations_, [&](const auto& relation) {
        if (relation->TargetWidget() != target || relation->RelationType() != type || relation->usePercentage != usePercentage) return false;
        relation->Delete();
        return true;
    });
}

void UWidget::ClearRelation() {
    for (const auto& relation : std::exchange(relations_, {})) relation->Delete();
}

void UWidget::SetRelationData() {
    for (const auto& relation : relations_) {
        relation->SetRelationPosData();
        relation->SetRelationSizeData();
    }
}

// --- Pages and bound methods -------------------------------------------------------------------------------------------

bool UWidget::ActiveCtrlValid() const { return !activeCtrl_.controllerName.IsNone(); }

void UWidget::RefreshAttrCtrls() {
    activeCtrl_.Refresh(*this);
    for (const auto& attribute : attrCtrls_) attribute->Refresh(*this);
}

void UWidget::OnControllerPageChanged(FController& controller, bool isInstant) {
    isInstant |= disableAllTweenEffect;
    const FPage page = controller.CurrentPage();
    activeCtrl_.TryInvoke(*this, controller.controllerName, page, isInstant);
    for (const auto& attribute : attrCtrls_) attribute->TryInvoke(*this, controller.controllerName, page, isInstant);
}

void UWidget::InvokeChildrenPageChanged(FController& controller, bool isInstant) {
    ForEachChild([&](UWidget& child) {
        child.OnControllerPageChanged(controller, isInstant);
        if (!dynamic_cast<UComponent*>(&child)) child.InvokeChildrenPageChanged(controller, isInstant);
    });
}

bool UWidget::HasSpecificTimeCallback(EInvokeTime time) const {
    return std::any_of(callbackEvents_.begin(), callbackEvents_.end(), [time](const auto& callback) { return callback->invokeTime == time; });
}

void UWidget::InvokeCallback(EInvokeTime time, bool isInstant) {
    for (const auto& callback : callbackEvents_)
        if (callback->invokeTime == time) callback->staticMethod.Invoke(*this, isInstant || disableAllTweenEffect);
}

void UWidget::InvokeCallbackWithChildren(EInvokeTime time, bool includeInactive, bool isInstant) {
    auto inactive = includeInactive ? engine::Inactive::Included : engine::Inactive::Excluded;
    for (UWidget* widget : GetObject().GetAllInChildren<UWidget>(inactive))
        if (widget->IsAlive()) widget->InvokeCallback(time, isInstant);
}

void UWidget::SetForPreview(const std::string& value, const std::string&) { previewUrl = value; }

}  // namespace Lumora
