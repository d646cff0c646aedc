// The base of everything on a screen: pictures, texts, buttons, lists and panels are widgets.
//
// Widgets know each other in a tree of their own: a widget's parent is the nearest object above that has a widget. The first
// widget of a copied template places and initialises the whole copy, inactive parts included, before any of them starts:
//
//     placed (`CacheInRuntime`)  ->  `OnInit`, parents first  ->  `OnEnableInRuntime`  ->  `StartInRuntime`
//     ->  `OnDisableInRuntime`, any number of times  ->  `OnWidgetDestroy`, parents first
//
// Derived classes override these hooks, never the engine's own moments. Any hook may hide, move or destroy any widget.
//
// What a widget inherits from those above it: visibility and opacity. What it follows: the pages of its component's controllers,
// and the widgets that its relations name. What it asks for: a new layout, with `SetLayoutDirty`.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/canvas/RectTransform.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/scene/Routine.h"
#include "ui/framework/core/FAction.h"
#include "ui/framework/core/FText.h"
#include "ui/framework/widgets/CT_Active.h"
#include "ui/framework/widgets/EInvokeTime.h"
#include "ui/framework/widgets/EVisibility.h"

namespace engine {
class ClipPlayer;
}

namespace Lumora {

class AttrCtrl;
struct FCallback;
class FController;
class FRelation;
class UComponent;
struct FTextData;
class UWidget;
enum class ERelationType;

using engine::Ref;
using engine::Vector2;
using engine::Vector3;
using Widgets = std::vector<Ref<UWidget>>;

class UWidget : public engine::Component {
public:
    UWidget();
    ~UWidget() override;

    // --- The stage that all widgets share ---
    static void SetUICamera(engine::Camera* camera);    ///< with the configuration's settings for it
    static void SetMainCamera(engine::Camera* camera);
    static void SetRootCanvas(engine::Canvas* canvas);  ///< with the configuration's resolution
    static engine::Camera* UICamera();
    static engine::Camera* MainCamera();
    static engine::Canvas* RootCanvas();
    static Vector3 RootPosition();  ///< of the root canvas in the world; zero without one
    /// Requests for sounds, by name; the application plays them.
    static engine::Callback<const std::string&> onPlaySound, onStopSound;

    // --- Its life ---
    bool IsHierarchyInit() const { return isPlaced_; }  ///< placed in the tree
    bool IsInit() const { return isInit_; }              ///< `OnInit` has run
    bool IsAwake() const { return isAwake_; }            ///< its object was active once
    bool WasEnabled() const { return wasEnabled_; }
    bool HasStarted() const { return hasStarted_; }
    bool IsTornDown() const { return isTornDown_; }
    /// Places and initialises it now, for whoever needs it before its object is active.
    void TryInit();
    void SetActive(bool isActive);  ///< the switch of its object
    /// The way to destroy a widget: also one that never was active ends properly.
    void DestroySafely();

    // --- The tree ---
    UWidget* ParentWidget() const { return parentWidget_.Get(); }
    UComponent* ParentComponent() const { return parentComponent_.Get(); }  ///< the nearest above; never itself
    /// In the order in which they joined. One that is being destroyed reads null.
    const Widgets& GetChildren() const { return children_; }
    /// Calls `visit` for each child that is there at the beginning and still there at its turn.
    template <class F>
    void ForEachChild(F&& visit) const;
    /// The nearest widget of this object name, at most so many levels down. What lies inside another component is its own.
    UWidget* GetChild(std::string_view name, int searchDepth) const;
    template <class T>
    T* GetChild(std::string_view name, int searchDepth) const {
        return dynamic_cast<T*>(GetChild(name, searchDepth));
    }
    /// By the names of the objects: "Top/Title".
    UWidget* GetChildWithPath(std::string_view path) const;
    template <class T>
    T* GetChildWithPath(std::string_view path) const {
        const engine::Object* object = GetObject().FindChild(path);
        return object ? object->Get<T>() : nullptr;
    }
    engine::Canvas* GetCanvas() const;        ///< the nearest that is on
    engine::Canvas* ParentCanvas() const;     ///< the nearest above its own object
    /// The canvas whose sorting it is drawn with, and its order.
    engine::Canvas* OverrideSortingCanvas() const;
    int SortingOrder() const;

    // --- Visibility and opacity ---
    EVisibility Visibility() const { return visibility_; }
    void SetVisibility(EVisibility visibility);
    float RenderOpacity() const { return renderOpacity_; }
    void SetRenderOpacity(float opacity);
    EVisibility ActualVisibility() const;  ///< united with what it inherits
    float ActualRenderOpacity() const;     ///< times what it inherits
    bool IsVisible() const;
    bool IsRaycastable() const;            ///< touches may hit it
    /// Its component is off because its visibility hides it; its object is still active.
    bool IsDeactiveByVisibility() const { return isDeactiveByVisibility_; }
    bool SupportsRebuild() const { return IsActiveAndEnabled() || isDeactiveByVisibility_; }

    virtual void SetActiveQuickly(bool isShown);  ///< by its opacity: nothing is switched, nothing is rebuilt
    virtual void SetActiveFastest(bool isShown);  ///< by its scale

    // Showing and hiding with the callbacks bound to `time`. The wait is in real time. A new one takes the place of one that waits.
    void ShowWithActive(EInvokeTime time);
    void ShowWithVisible(EInvokeTime time);
    void DestroyWithAnim(float seconds, engine::Callback<> then, EInvokeTime time);
    void DeactiveWithAnim(float seconds, EInvokeTime time);
    void DeactiveWithCollpased(float seconds, EInvokeTime time);
    void DeactiveWithHidden(float seconds, EInvokeTime time);
    bool IsHiding() const { return isHiding_; }
    bool CancelHide();  ///< false when none waited

    // --- Place and size ---
    /// Null when its object has a plain transform.
    virtual engine::RectTransform* GetRectTransform() const;
    Vector2 RectSize() const;
    Vector3 Position() const { return GetTransform().Position(); }
    void SetPos(const Vector3& position);
    Vector3 LocalPosition() const { return GetTransform().LocalPosition(); }
    void SetLocalPos(const Vector3& position);
    Vector3 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);  ///< keeps its depth
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 size);
    void SetSize(Vector2 size);  ///< these keep the anchors
    void SetSizeX(float width);
    void SetSizeY(float height);
    Vector3 OriginLocalPos() const { return originLocalPos_; }  ///< these as it was placed
    Vector3 OriginLocalScale() const { return originLocalScale_; }
    float OriginRenderOpacity() const { return originRenderOpacity_; }
    Vector2 OriginAnchoredPos() const { return origin_.anchoredPosition; }
    /// What a press or a quick hide comes back to, for containers that give their items looks by place.
    void SetOriginLooks(const Vector3& scale, float opacity);
    /// Where the anchored position as it was placed lies now, in its parent.
    Vector3 OriginAnchoredLocalPos() const;

    FAction<UWidget*> onSizeChanged, onPosChanged;
    virtual void InvokePosChanged();
    virtual void InvokeSizeChanged();
    void InvokePosAndSizeChanged();

    // --- Layout ---
    /// The layout that decides over it: the topmost of the unbroken chain of layout widgets above, or itself.
    UWidget* RootLayoutWidget() const;
    bool IsRootLayoutWidget() const { return RootLayoutWidget() == this; }
    /// Joins the layout of a widget that is not above it, as items of a list do.
    UWidget* BindingLayoutWidget() const { return bindingLayoutWidget_.Get(); }
    void SetBindingLayoutWidget(UWidget* widget);
    virtual void SetLayoutDirty();
    void IgnoreLayoutDirty();  ///< takes the request back

    /// What its content asks for when the other side measures `crossSize`.
    virtual float GetPreferredWidth(float crossSize);
    virtual float GetPreferredHeight(float crossSize);
    /// What a layout gives it.
    float GetTargetWidth(float crossSize);
    float GetTargetHeight(float crossSize);
    float GetTargetSize(int axis, float crossSize) { return axis == 0 ? GetTargetWidth(crossSize) : GetTargetHeight(crossSize); }

    // Adaptive: as large as its content asks, between these bounds, and the extension more. A maximum not above the minimum is none.
    bool AdaptiveSize() const { return adaptiveWidth_ || adaptiveHeight_; }
    bool AdaptiveWidth() const { return adaptiveWidth_; }
    float MinWidth() const { return minWidth_; }
    float MaxWidth() const { return maxWidth_; }
    float WidthExtension() const { return widthExtension_; }
    bool AdaptiveHeight() const { return adaptiveHeight_; }
    float MinHeight() const { return minHeight_; }
    float MaxHeight() const { return maxHeight_; }
    float HeightExtension() const { return heightExtension_; }
    void SetAdaptiveWidth(bool isAdaptive) { SetForLayout(adaptiveWidth_, isAdaptive); }
    void SetMinWidth(float width) { SetForLayout(minWidth_, width); }
    void SetMaxWidth(float width) { SetForLayout(maxWidth_, width); }
    void SetWidthExtension(float width) { SetForLayout(widthExtension_, width); }
    void SetAdaptiveHeight(bool isAdaptive) { SetForLayout(adaptiveHeight_, isAdaptive); }
    void SetMinHeight(float height) { SetForLayout(minHeight_, height); }
    void SetMaxHeight(float height) { SetForLayout(maxHeight_, height); }
    void SetHeightExtension(float height) { SetForLayout(heightExtension_, height); }

    bool IgnoreLayout() const { return ignoreLayout_; }  ///< layouts leave it out
    void SetIgnoreLayout(bool isIgnored);
    void SetIgnoreLayoutQuietly(bool isIgnored) { ignoreLayout_ = isIgnored; }  ///< without asking for a layout
    bool IndependentLayout() const { return independentLayout_; }
    void SetIndependentLayout(bool isIndependent);

    int isCheckDirty = 0;  ///< the layout service's own mark

    // --- The screen ---
    bool UseSafeArea() const { return useSafeArea_; }  ///< keeps clear of notches, at the edges that are on
    void SetUseSafeArea(bool isOn);
    bool enabledTopSafeArea = true, enabledBottomSafeArea = true, enabledLeftSafeArea = true, enabledRightSafeArea = true;
    void UpdateSizeWithSafeArea();
    bool UseBackgroundFilled() const { return useBackgroundFilled_; }  ///< scaled to cover the whole canvas
    void SetUseBackgroundFilled(bool isOn);
    void UpdateScreenAdaptor();
    bool EnabledConstrainToScreen() const { return enabledConstrainToScreen_; }  ///< moved back when it leaves the screen
    void SetEnabledConstrainToScreen(bool isOn);

    // --- Relations ---
    bool RelationUsed() const { return !relations_.empty(); }
    void AddRelation(UWidget* target, ERelationType type, bool usePercentage);
    void RemoveRelation(UWidget* target, ERelationType type, bool usePercentage);
    void ClearRelation();
    void SetRelationData();  ///< from now on they follow changes against the present places and sizes

    // --- Pages ---
    const CT_Active& ActiveCtrl() const { return activeCtrl_; }
    float ActiveCtrlDelay() const { return activeCtrl_.delay; }
    void SetActiveCtrlDelay(float seconds) { activeCtrl_.delay = seconds; }
    bool ActiveCtrlValid() const;
    bool AttrCtrlsValid() const { return !attrCtrls_.empty(); }
    const std::vector<std::shared_ptr<AttrCtrl>>& AttrCtrls() const { return attrCtrls_; }
    /// Tells everything below that a controller of this component has turned its page. Stops at the components below: they hear it,
    /// what is inside them does not.
    void InvokeChildrenPageChanged(FController& controller, bool isInstant);

    // --- Methods bound to its moments ---
    bool EventUsed() const { return !callbackEvents_.empty(); }
    const std::vector<std::shared_ptr<FCallback>>& CallbackEvents() const { return callbackEvents_; }
    bool HasSpecificTimeCallback(EInvokeTime time) const;
    virtual void InvokeCallback(EInvokeTime time, bool isInstant);
    void InvokeCallbackWithChildren(EInvokeTime time, bool includeInactive, bool isInstant);

    // --- The rest ---
    bool disableAllTweenEffect = false;  ///< changes at once and without a sound
    std::string previewUrl;
    FText remarkText;  ///< a designer's remark
    std::shared_ptr<FTextData> textData;
    const std::string& GetTypeName() const { return Class().name; }
    bool AnimToEndWhenDisabled() const { return animToEndWhenDisabled_; }
    /// Its clip player; null when it has none.
    engine::ClipPlayer* Anim() const { return anim_.Get(); }
    virtual void SetForPreview(const std::string& value, const std::string& data);
    virtual void PreviewInRuntime() {}

    void ListFields(engine::FieldList& fieldList);

    // The engine's moments. Derived classes override the hooks below in their place.
    void OnCreated() final;
    void OnEnabled() final;
    void OnFirstFrame() final;
    void OnDisabled() final;
    void OnDestroyed() final;
    // The engine's notices. Who overrides one calls it in the base, too.
    void OnBeforeParentChange() override;
    void OnParentChanged() override;
    void OnRectChanged() override;
    void OnCanvasChanged() override;
    void OnAnimationWrote() override;

protected:
    virtual void CacheInRuntime();  ///< placed, parents first; again when a widget above is created later
    virtual void OnInit() {}        ///< once, parents first, when all are placed
    virtual void OnEnableInRuntime();
    virtual void StartInRuntime();  ///< before its first frame
    virtual void OnDisableInRuntime();
    virtual void OnDestroyInRuntime();
    virtual void OnWidgetDestroy();  ///< once, parents first
    virtual void ClearEvent();       ///< empties its event slots

    // When visibility switches its component, and when its object is switched.
    virtual void OnQuickShow() { isDeactiveByVisibility_ = false; }
    virtual void OnDefaultShow() { isDeactiveByVisibility_ = false; }
    virtual void OnQuickHide() { isDeactiveByVisibility_ = true; }
    virtual void OnDefaultHide() { isDeactiveByVisibility_ = false; }

    virtual void SetRendererActive(bool isActive);  ///< whether it is drawn at all
    virtual void SetRaycastActive(bool) {}          ///< whether touches may hit it
    virtual void ApplyRendererOpacity(float) {}     ///< its own times what it inherits

    virtual void OnControllerPageChanged(FController& controller, bool isInstant);
    virtual void OnLayoutSizeChanged() { SetLayoutDirty(); }
    virtual void TryPlayOpenSound() {}
    virtual void TryPlayCloseSound() {}
    virtual void OptimizeMemory() {}

    void CacheOriginPos();
    void CacheOriginScale();
    // A list of all that are enabled of one kind. Leaving it moves its last one into the gap.
    template <class T>
    void AddSelfToList(std::vector<T*>& list) {
        if (currentIndex_ != -1) return;
        currentIndex_ = static_cast<int>(list.size());
        list.push_back(static_cast<T*>(this));
    }
    template <class T>
    void RemoveSelfFromList(std::vector<T*>& list) {
        if (currentIndex_ >= 0 && currentIndex_ < static_cast<int>(list.size())) {
            static_cast<UWidget*>(list.back())->currentIndex_ = currentIndex_;
            list[static_cast<size_t>(currentIndex_)] = list.back();
            list.pop_back();
        }
        currentIndex_ = -1;
    }

private:
    enum class HideEnd { None = -1, Destroy, Deactivate, Collapse, Hide };
    /// Where the rectangle stood when the widget was placed.
    struct FCachedTransform {
        Vector2 anchoredPosition, sizeDelta, anchorMin, pivot;
    };

    // --- UWidget.cpp: tree and life ---
    /// What a widget finds above it.
    struct Above {
        UWidget* parent = nullptr;
        UComponent* component = nullptr;
        UWidget* layoutRoot = nullptr;
    };
    static void HierarchyInit(engine::Object& object, Above above);
    static void Init(UWidget& widget);
    void OnPlaced();
    void CacheHierarchy();
    void ClearCachedHierarchy();
    void SetParentWidget(UWidget* parent);
    static UWidget* FindAtDepth(const UWidget& root, std::string_view name, int depth);
    void SampleAnimation(float time);
    void ResetAnimation();
    void PlayStartClip();

    // --- UWidgetVisibility.cpp ---
    EVisibility ParentVisibility() const;
    float ParentRenderOpacity() const;
    void OnVisibilityChanged(bool includeChildren);
    void OnOpacityChanged(bool includeChildren);
    void RefreshVisibility(bool includeChildren);
    void RefreshOpacity(bool includeChildren);
    void CheckVisibility() { RefreshVisibility(static_cast<int>(visibility_) != cachedVisibility_); }
    void CheckOpacity() { RefreshOpacity(renderOpacity_ != cachedRenderOpacity_); }
    void HideWith(HideEnd end, float seconds, EInvokeTime time, engine::Callback<> then = {});
    engine::Routine HideLater(float seconds);
    void EndHide();
    bool StopHideWait();  ///< false when none was pending

    // --- UWidgetPlace.cpp ---
    template <class V>
    void SetForLayout(V& field, V value) {
        if (field == value) return;
        field = value;
        OnLayoutSizeChanged();
    }
    void InitScreenAdapter();
    void ClearScreenAdapter();
    void ConstrainToScreen();
    void OnRelationInit();
    void RefreshAttrCtrls();

    Ref<UWidget> parentWidget_;
    Ref<UComponent> parentComponent_;
    Ref<UWidget> bindingLayoutWidget_, rootLayoutWidget_;
    mutable Ref<engine::Canvas> canvas_;
    Widgets children_;

    FCachedTransform origin_;
    Vector3 originLocalPos_, originLocalScale_{1, 1, 1};
    float originRenderOpacity_ = 1;
    Vector2 lastSize_;
    Ref<engine::ClipPlayer> anim_;

    EVisibility visibility_ = EVisibility::SelfHitTestInvisible;
    int cachedVisibility_ = -1;            ///< the own one that was applied last
    mutable int parentVisibility_ = -1;    ///< -1: to be asked for
    float renderOpacity_ = 1;
    float cachedRenderOpacity_ = -1;
    mutable float parentRenderOpacity_ = -1;

    CT_Active activeCtrl_;
    std::vector<std::shared_ptr<AttrCtrl>> attrCtrls_;
    std::vector<std::shared_ptr<FCallback>> callbackEvents_;
    std::vector<std::shared_ptr<FRelation>> relations_;

    float minWidth_ = 0, maxWidth_ = 0, widthExtension_ = 0;
    float minHeight_ = 0, maxHeight_ = 0, heightExtension_ = 0;
    bool adaptiveWidth_ = false, adaptiveHeight_ = false;
    bool independentLayout_ = false, ignoreLayout_ = false;
    bool useSafeArea_ = false, useBackgroundFilled_ = false, enabledConstrainToScreen_ = false;
    bool animToEndWhenDisabled_ = true;

    bool isPlaced_ = false, isInit_ = false, isAwake_ = false, wasEnabled_ = false, hasStarted_ = false, isTornDown_ = false;
    bool isDeactiveByVisibility_ = false;
    bool enableCalled_ = false;  ///< between the enable hook and the disable hook
    bool isSampling_ = false;
    bool isHiding_ = false;
    HideEnd hideEnd_ = HideEnd::None;
    engine::RoutineHandle hide_;
    engine::Callback<> afterDestroy_;
    EVisibility shownAs_ = EVisibility::Visible;  ///< before a destruction that waits took it out of reach
    int currentIndex_ = -1;
};

template <class F>
void UWidget::ForEachChild(F&& visit) const {
    const Widgets present = children_;
    for (const Ref<UWidget>& child : present)
        if (child && child->parentWidget_ == this) visit(*child);
}

}  // namespace Lumora
