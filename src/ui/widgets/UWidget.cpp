#include "ui/widgets/UWidget.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "ui/controls/UComponent.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/core/FRelation.h"
#include "ui/core/Mark.h"
#include "ui/core/Utils.h"
#include "ui/widgets/AttrCtrl.h"
#include "ui/widgets/FCallback.h"

namespace Lumora {

REGISTER_COMPONENT(UWidget)

UWidget::UWidget() = default;
UWidget::~UWidget() = default;

void UWidget::ListFields(engine::FieldList& fieldList) {
    fieldList.Add("visibility, renderOpacity, activeCtrl, attrCtrls, adaptiveWidth, minWidth, maxWidth, widthExtension, adaptiveHeight, "
                  "minHeight, maxHeight, heightExtension, independentLayout, ignoreLayout, useSafeArea, enabledTopSafeArea, "
                  "enabledBottomSafeArea, enabledLeftSafeArea, enabledRightSafeArea, useBackgroundFilled, enabledConstrainToScreen, "
                  "relations, callbackEvents, animToEndWhenDisabled, previewUrl, remarkText",
                  visibility_, renderOpacity_, activeCtrl_, attrCtrls_, adaptiveWidth_, minWidth_, maxWidth_, widthExtension_, adaptiveHeight_,
                  minHeight_, maxHeight_, heightExtension_, independentLayout_, ignoreLayout_, useSafeArea_, enabledTopSafeArea,
                  enabledBottomSafeArea, enabledLeftSafeArea, enabledRightSafeArea, useBackgroundFilled_, enabledConstrainToScreen_, relations_,
                  callbackEvents_, animToEndWhenDisabled_, previewUrl, remarkText);
}

// --- Cameras and root canvas -------------------------------------------------------------------------------------------

namespace {

struct {
    Ref<engine::Camera> uiCamera, mainCamera;
    Ref<engine::Canvas> rootCanvas;
} stage;

}  // namespace

void UWidget::SetUICamera(engine::Camera* camera) {
    stage.uiCamera = camera;
    if (camera) Utils::SyncUICameraSetting(*camera);
}
void UWidget::SetMainCamera(engine::Camera* camera) { stage.mainCamera = camera; }
void UWidget::SetRootCanvas(engine::Canvas* canvas) {
    stage.rootCanvas = canvas;
    if (canvas) Utils::SyncCanvasScalerSetting(*canvas);
}
engine::Camera* UWidget::UICamera() { return stage.uiCamera.Get(); }
engine::Camera* UWidget::MainCamera() { return stage.mainCamera.Get(); }
engine::Canvas* UWidget::RootCanvas() { return stage.rootCanvas.Get(); }

Vector3 UWidget::RootPosition() {
    if (!stage.rootCanvas) return {};
    stage.rootCanvas->Fit();
    return stage.rootCanvas->GetTransform().Position();
}

// --- The tree ----------------------------------------------------------------------------------------------------------

void UWidget::SetParentWidget(UWidget* parent) {
    if (parentWidget_.Get() == parent) return;
    if (parentWidget_) std::erase(parentWidget_->children_, Ref<UWidget>(this));
    parentWidget_ = parent;
    if (parent) parent->children_.emplace_back(this);
}

void UWidget::CacheHierarchy() {
    Above above;
    rootLayoutWidget_ = this;
    bool isChainWhole = true;
    for (engine::Object* object = GetObject().Parent(); object; object = object->Parent()) {
        auto* widget = object->Get<UWidget>();
        if (!widget) continue;
        if (!above.parent) above.parent = widget;
        if (!above.component) above.component = dynamic_cast<UComponent*>(widget);
        if (isChainWhole && dynamic_cast<ILayoutWidget*>(widget)) rootLayoutWidget_ = widget;
        else isChainWhole = false;
        if (!isChainWhole && above.component) break;
    }
    SetParentWidget(above.parent);
    parentComponent_ = above.component;
}

void UWidget::ClearCachedHierarchy() {
    SetParentWidget(nullptr);
    parentComponent_ = nullptr;
    bindingLayoutWidget_ = rootLayoutWidget_ = nullptr;
    canvas_ = nullptr;
}

UWidget* UWidget::RootLayoutWidget() const {
    auto* root = rootLayoutWidget_ ? rootLayoutWidget_.Get() : const_cast<UWidget*>(this);
    return root->bindingLayoutWidget_ ? root->bindingLayoutWidget_->RootLayoutWidget() : root;
}

void UWidget::SetBindingLayoutWidget(UWidget* widget) {
    if (bindingLayoutWidget_.Get() == widget) return;
    SetLayoutDirty();  // the layout that the widget leaves
    bindingLayoutWidget_ = widget;
    SetLayoutDirty();  // the layout that the widget joins
}

UWidget* UWidget::FindAtDepth(const UWidget& root, std::string_view name, int depth) {
    for (const Ref<UWidget>& child : root.children_) {
        if (!child) continue;
        if (depth == 0) {
            if (child->GetObject().Name() == name) return child.Get();
        } else if (!dynamic_cast<UComponent*>(child.Get())) {
            if (UWidget* found = FindAtDepth(*child, name, depth - 1)) return found;
        }
    }
    return nullptr;
}

UWidget* UWidget::GetChild(std::string_view name, int searchDepth) const {
    for (int depth = 0; depth < searchDepth; ++depth)
        if (UWidget* found = FindAtDepth(*this, name, depth)) return found;
    return nullptr;
}

UWidget* UWidget::GetChildWithPath(std::string_view path) const { return GetChildWithPath<UWidget>(path); }

engine::Canvas* UWidget::GetCanvas() const {
    for (const engine::Object* object = &GetObject(); object && !canvas_; object = object->Parent()) {
        auto* canvas = object->Get<engine::Canvas>();
        if (canvas && canvas->IsActiveAndEnabled()) canvas_ = canvas;
    }
    return canvas_.Get();
}

engine::Canvas* UWidget::ParentCanvas() const {
    const engine::Object* above = GetObject().Parent();
    return above ? above->GetInParents<engine::Canvas>(engine::Inactive::Included) : nullptr;
}

engine::Canvas* UWidget::OverrideSortingCanvas() const {
    engine::Canvas* outermost = nullptr;
    for (const engine::Object* object = &GetObject(); object; object = object->Parent()) {
        auto* canvas = object->IsActive() ? object->Get<engine::Canvas>() : nullptr;
        if (!canvas) continue;
        if (canvas->overridesSorting) return canvas;
        outermost = canvas;
    }
    return outermost;
}

int UWidget::SortingOrder() const {
    const engine::Canvas* canvas = OverrideSortingCanvas();
    return canvas ? canvas->order : 0;
}

// --- Placed and initialised --------------------------------------------------------------------------------------------

void UWidget::TryInit() {
    if (!isPlaced_) HierarchyInit(GetObject(), {});
    if (!isInit_) Init(*this);
}

void UWidget::HierarchyInit(engine::Object& object, Above above) {
    if (auto* widget = object.Get<UWidget>()) {
        if (above.parent) {
            widget->SetParentWidget(above.parent);
            widget->parentComponent_ = above.component;
            widget->rootLayoutWidget_ = above.layoutRoot ? above.layoutRoot : widget;
        } else {
            widget->CacheHierarchy();  // the first widget of the walk has to look for its parents itself
        }
        auto* component = dynamic_cast<UComponent*>(widget);
        bool isLayout = dynamic_cast<ILayoutWidget*>(widget);
        above = {widget, component ? component : widget->ParentComponent(), isLayout ? widget->RootLayoutWidget() : nullptr};
        engine::Guarded(widget, "placing", [&] { widget->OnPlaced(); });
    }
    const auto children = object.Children();  // a copy, because placing may add children; those place themselves
    for (engine::Object* child : children)
        if (child->IsAlive()) HierarchyInit(*child, above);
}

void UWidget::OnPlaced() {
    ConstrainToScreen();
    CacheInRuntime();
    OptimizeMemory();
    if (auto* component = dynamic_cast<UComponent*>(this)) component->OnControllerInit();
    OnRelationInit();
    isPlaced_ = true;
}

void UWidget::CacheInRuntime() {
    CacheOriginPos();
    CacheOriginScale();
    originRenderOpacity_ = renderOpacity_;
    anim_ = GetObject().Get<engine::ClipPlayer>();
}

void UWidget::CacheOriginPos() {
    originLocalPos_ = LocalPosition();
    if (const engine::RectTransform* rect = GetRectTransform())
        origin_ = {rect->AnchoredPosition().XY(), rect->SizeDelta(), rect->AnchorMin(), rect->AnchorMax(), rect->Pivot()};
}

void UWidget::CacheOriginScale() { originLocalScale_ = GetTransform().LocalScale(); }

void UWidget::SetOriginLooks(const Vector3& scale, float opacity) {
    originLocalScale_ = scale;
    originRenderOpacity_ = opacity;
}

void UWidget::Init(UWidget& widget) {
    if (widget.isInit_) return;
    widget.RefreshVisibility(false);
    widget.RefreshOpacity(false);
    widget.RefreshAttrCtrls();
    widget.isInit_ = true;  // set before the call: if `OnInit` changes the parent, this function is called again
    engine::Guarded(&widget, "OnInit", [&] { widget.OnInit(); });
    widget.ForEachChild([](UWidget& child) { Init(child); });
}

void UWidget::SampleAnimation(float time) {
    if (isSampling_ || !anim_ || !hasStarted_) return;
    Mark sampling(isSampling_);  // prevents recursion: the pose writes fields, and their callbacks may ask for another pose
    ExtensionMethod::SampleCurrentAnimation(*anim_, time);
}

void UWidget::ResetAnimation() {
    if (!anim_ || !hasStarted_) return;
    anim_->Stop();
    anim_->Rewind();
}

/// Plays the start clip whenever the widget is enabled. The clip player itself plays it only the first time, and disabling has stopped it.
void UWidget::PlayStartClip() {
    if (!anim_ || !hasStarted_ || anim_->startClip.empty() || !anim_->IsActiveAndEnabled() || anim_->IsPlaying()) return;
    anim_->Play(anim_->startClip);
    SampleAnimation(-1);  // otherwise the widget would show its old pose for one frame
}

// --- The engine's moments ----------------------------------------------------------------------------------------------

void UWidget::OnCreated() {
    isAwake_ = true;
    TryInit();
}

void UWidget::OnEnabled() {
    CheckVisibility();
    CheckOpacity();
    if (!IsActiveAndEnabled() || enableCalled_) return;  // a widget above is hidden, so `CheckVisibility` has disabled this one again
    wasEnabled_ = enableCalled_ = true;
    if (hasStarted_ && isDeactiveByVisibility_) OnQuickShow();
    else OnDefaultShow();
    PlayStartClip();
    OnEnableInRuntime();
    if (!(RectSize() == lastSize_)) OnRectChanged();  // an inactive object isn't notified of a new size
}

void UWidget::OnEnableInRuntime() {
    if (!hasStarted_) InitScreenAdapter();
    SetLayoutDirty();
    TryPlayOpenSound();
    InvokeCallback(EInvokeTime::Show, false);
}

void UWidget::OnFirstFrame() {
    hasStarted_ = true;
    StartInRuntime();
}

void UWidget::StartInRuntime() {
    InvokeCallback(EInvokeTime::Start, false);
    SampleAnimation(-1);
}

/// If the object is still active, the widget was only hidden by its visibility, or this component was disabled by code.
void UWidget::OnDisabled() {
    if (!enableCalled_) return;
    enableCalled_ = false;
    if (hasStarted_ && !IsEnabled() && GetObject().IsActive()) OnQuickHide();
    else OnDefaultHide();
    OnDisableInRuntime();
}

void UWidget::OnDisableInRuntime() {
    SetLayoutDirty();
    if (!isHiding_) TryPlayCloseSound();
    if (StopHideWait()) EndHide();
    activeCtrl_.EndWait(*this);
    SampleAnimation(animToEndWhenDisabled_ ? 1000 : 0);
    ResetAnimation();
}

void UWidget::SetActive(bool isActive) {
    if (GetObject().IsActiveSelf() == isActive) return;
    if (!isActive && isDeactiveByVisibility_) {
        // Its visibility has disabled the component already, so the engine won't call `OnDisabled` now.
        OnQuickShow();
        OnDefaultHide();
    }
    GetObject().SetActive(isActive);
    if (!IsEnabled()) SetLayoutDirty();  // a hidden widget may still have a place in its layout, and no hook is called for it
}

void UWidget::DestroySafely() {
    if (isAwake_) SetActive(false);
    else OnDestroyInRuntime();  // it was never active, so the engine won't call `OnDestroyed`
    engine::Destroy(&GetObject());
}

void UWidget::OnDestroyed() {
    const auto& others = GetObject().Components();
    const bool goesAlone = std::find(others.begin(), others.end(), this) == others.end();
    if (!goesAlone) return OnDestroyInRuntime();
    if (isTornDown_) return;
    const Widgets below = children_;
    OnWidgetDestroy();  // only this component is destroyed: its child widgets get the next widget above as their parent
    for (const Ref<UWidget>& child : below) {
        if (!child) continue;
        child->CacheHierarchy();
        child->RefreshVisibility(true);
        child->RefreshOpacity(true);
    }
}

void UWidget::OnDestroyInRuntime() {
    if (isTornDown_) return;
    for (UWidget* widget : GetObject().GetAllInChildren<UWidget>(engine::Inactive::Included))
        if (widget->IsAlive()) engine::Guarded(widget, "OnWidgetDestroy", [&] { widget->OnWidgetDestroy(); });
}

void UWidget::OnWidgetDestroy() {
    if (isDeactiveByVisibility_) {
        SetLayoutDirty();
        OnDefaultHide();
    }
    isTornDown_ = true;
    ClearEvent();
    ClearRelation();
    activeCtrl_.OnDestroy();
    ClearScreenAdapter();
    children_.clear();
    ClearCachedHierarchy();
}

void UWidget::ClearEvent() {
    onSizeChanged.ClearListener();
    onPosChanged.ClearListener();
}

void UWidget::OnBeforeParentChange() {
    TryInit();  // must happen below the old parent
    SetLayoutDirty();
}

void UWidget::OnParentChanged() {
    canvas_ = nullptr;
    CacheHierarchy();
    SetLayoutDirty();
    RefreshVisibility(false);
    RefreshOpacity(false);
}

void UWidget::OnCanvasChanged() { canvas_ = nullptr; }

void UWidget::OnAnimationWrote() {
    // Only on a change: otherwise this would enable a widget that code has disabled.
    if (static_cast<int>(visibility_) != cachedVisibility_) RefreshVisibility(true);
    CheckOpacity();
}

}  // namespace Lumora
