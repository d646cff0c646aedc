// The base class of everything in the UI: pictures, texts, buttons, lists and panels are widgets. Each needs an object of its own.
//
// Widgets form a tree of their own: the parent of a widget is the widget on the nearest ancestor object that has one. When a template is copied, the
// first widget of the copy initialises all widgets of the copy, also those on inactive objects, before any is enabled. The hooks of a widget are
// called in this order:
//
//     CacheInRuntime         the widget has got its parent widget; parents first
//     OnInit                 all widgets of the copy have got their parents; parents first
//     OnEnableInRuntime      each time the widget becomes active and enabled
//     StartInRuntime         once, before its first frame
//     OnDisableInRuntime     each time the widget stops being active and enabled
//     OnWidgetDestroy        once; parents first
//
// Derived classes override these hooks instead of the engine's callbacks for the same moments, such as `OnCreated`. A hook may hide, move or destroy
// any widget.
//
// A widget inherits visibility and opacity from its ancestors. It can look different for each state of an `FController`, and follow the position and
// size of other widgets (FRelation.h). When its content or size changes, it asks for a new layout with `SetLayoutDirty`.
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
#include "ui/core/FAction.h"
#include "ui/core/FText.h"
#include "ui/widgets/CT_Active.h"
#include "ui/widgets/EInvokeTime.h"
#include "ui/widgets/EVisibility.h"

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

    // --- Cameras and root canvas, shared by all widgets ---
    static void SetUICamera(engine::Camera* camera);  ///< sets the camera that draws the UI, and applies the settings of `UIConfig` to it
    static void SetMainCamera(engine::Camera* camera);
    static void SetRootCanvas(engine::Canvas* canvas);  ///< sets the canvas that holds the UI, and applies the resolution in `UIConfig` to it
    static engine::Camera* UICamera();
    static engine::Camera* MainCamera();
    static engine::Canvas* RootCanvas();
    static Vector3 RootPosition();  ///< world position of the root canvas; zero if there is none
    /// Called with the name of a sound that should start or stop. The application sets these callbacks and plays the sounds. The game sets only
    /// `onPlaySound`.
    static engine::Callback<const std::string&> onPlaySound, onStopSound;

    // --- Lifecycle ---
    bool IsHierarchyInit() const { return isPlaced_; }  ///< true once `CacheInRuntime` has run: the widget has got its parent widget
    bool IsInit() const { return isInit_; }  ///< true once `OnInit` has begun
    bool IsAwake() const { return isAwake_; }  ///< true once the widget's object has been active
    bool WasEnabled() const { return wasEnabled_; }
    bool HasStarted() const { return hasStarted_; }
    bool IsTornDown() const { return isTornDown_; }
    /// Initialises this widget and its descendants now, unless that has been done. Call it if you need the widget before its object first becomes
    /// active.
    void TryInit();
    void SetActive(bool isActive);  ///< activates or deactivates the widget's object
    /// Destroys the widget and its object. `engine::Destroy` would not call `OnWidgetDestroy` on a widget that was never active.
    void DestroySafely();

    // --- The tree ---
    UWidget* ParentWidget() const { return parentWidget_.Get(); }
    UComponent* ParentComponent() const { return parentComponent_.Get(); }  ///< the nearest `UComponent` above this widget; null if there is none
    /// Returns the child widgets in the order in which they were added, which may differ from the order of their objects. The reference to a
    /// destroyed child can be null.
    const Widgets& GetChildren() const { return children_; }
    /// `ForEachChild` calls `visit` for each child widget. `visit` may add and remove children: added ones aren't visited, removed ones are
    /// skipped.
    template <class F>
    void ForEachChild(F&& visit) const;
    /// Finds the nearest descendant widget whose object has this name, at most `searchDepth` levels down (1: only children). Doesn't look inside
    /// nested `UComponent`s. Null if there is none.
    UWidget* GetChild(std::string_view name, int searchDepth) const;
    template <class T>
    T* GetChild(std::string_view name, int searchDepth) const {
        return dynamic_cast<T*>(GetChild(name, searchDepth));
    }
    /// Finds a descendant widget by the path of its object, which begins below this widget's own object, such as "Top/Title". Null if there is none.
    UWidget* GetChildWithPath(std::string_view path) const;
    template <class T>
    T* GetChildWithPath(std::string_view path) const {
        const engine::Object* object = GetObject().FindChild(path);
        return object ? object->Get<T>() : nullptr;
    }
    engine::Canvas* GetCanvas() const;  ///< the nearest enabled canvas, on the widget's own object or above
    engine::Canvas* ParentCanvas() const;  ///< the nearest canvas above the widget's object, even if it is inactive
    /// The canvas whose sorting layer and order apply to the widget; null if there is none.
    engine::Canvas* OverrideSortingCanvas() const;
    int SortingOrder() const;

    // --- Visibility and opacity ---
    EVisibility Visibility() const { return visibility_; }
    void SetVisibility(EVisibility visibility);
    float RenderOpacity() const { return renderOpacity_; }
    void SetRenderOpacity(float opacity);
    EVisibility ActualVisibility() const;  ///< the visibilities of the widget and all its ancestors, combined with bitwise OR
    float ActualRenderOpacity() const;  ///< the opacities of the widget and all its ancestors, multiplied
    bool IsVisible() const;
    bool IsRaycastable() const;  ///< whether the widget's visibility and opacity let touches hit it
    /// True while this component is disabled but its object is active. That is how `SetVisibility` hides a widget. Always false before the widget's
    /// first frame.
    bool IsDeactiveByVisibility() const { return isDeactiveByVisibility_; }
    bool SupportsRebuild() const { return IsActiveAndEnabled() || isDeactiveByVisibility_; }

    /// Shows or hides the widget by changing only its opacity, which costs little. While it is hidden, touches pass through it.
    virtual void SetActiveQuickly(bool isShown);
    virtual void SetActiveFastest(bool isShown);  ///< shows or hides the widget by changing only its scale

    // --- Showing and hiding with the callbacks that templates bind to a moment (`EInvokeTime`), usually animations ---
    /// Shows the widget by activating its object, which runs the callbacks for `EInvokeTime::Show`. If the widget was only about to hide, cancels
    /// that, and runs the callbacks for `time` instead.
    void ShowWithActive(EInvokeTime time);
    /// Shows the widget by setting its visibility to `Visible`, which runs the callbacks for `EInvokeTime::Show`. If the widget was only about to
    /// hide, cancels that, and runs the callbacks for `time` instead.
    void ShowWithVisible(EInvokeTime time);
    /// Runs the callbacks that the template has for `time`, such as a hiding animation. After `seconds` of real time, destroys the widget and calls
    /// `then`. If `seconds` is 0 or the widget is disabled, destroys it immediately, without callbacks. If the widget is shown again in the meantime,
    /// it isn't destroyed, and `then` is never called.
    void DestroyWithAnim(float seconds, engine::Callback<> then, EInvokeTime time);
    /// Runs the callbacks that the template has for `time`, such as a hiding animation, and deactivates the widget's object after `seconds` of real
    /// time. If `seconds` is 0 or the widget is disabled, deactivates the object immediately, without callbacks.
    void DeactiveWithAnim(float seconds, EInvokeTime time);
    /// Runs the callbacks that the template has for `time`, such as a hiding animation, and sets the widget's visibility to `Collapsed` after
    /// `seconds` of real time. The object stays active.
    void DeactiveWithCollpased(float seconds, EInvokeTime time);
    /// Runs the callbacks that the template has for `time`, such as a hiding animation, and sets the widget's visibility to `Hidden` after `seconds`
    /// of real time. The object stays active.
    void DeactiveWithHidden(float seconds, EInvokeTime time);
    bool IsHiding() const { return isHiding_; }
    bool CancelHide();  ///< cancels a delayed hiding or destruction of the widget; returns false if none was pending

    // --- Position and size ---
    /// Returns the transform of the widget's object; null if that is a plain `Transform`.
    virtual engine::RectTransform* GetRectTransform() const;
    Vector2 RectSize() const;
    Vector3 Position() const { return GetTransform().Position(); }
    void SetPos(const Vector3& position);
    Vector3 LocalPosition() const { return GetTransform().LocalPosition(); }
    void SetLocalPos(const Vector3& position);
    Vector3 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);  ///< leaves the z coordinate as it is
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 size);
    void SetSize(Vector2 size);  ///< sets width and height, and leaves the anchors as they are
    void SetSizeX(float width);
    void SetSizeY(float height);
    /// The local position that the widget had when it was initialised, or that a layout, the safe area or the state of an `FController` has given it
    /// last. The other `Origin...` functions return its original scale, opacity and anchored position.
    Vector3 OriginLocalPos() const { return originLocalPos_; }
    Vector3 OriginLocalScale() const { return originLocalScale_; }
    float OriginRenderOpacity() const { return originRenderOpacity_; }
    Vector2 OriginAnchoredPos() const { return origin_.anchoredPosition; }
    /// Sets the scale and opacity that count as the widget's original ones, to which it returns after a press or an animation. Called by containers
    /// for items whose looks depend on their position, and for values that depend on the state of an `FController`.
    void SetOriginLooks(const Vector3& scale, float opacity);
    /// Returns the same position as `OriginLocalPos`, adjusted to the size that the parent has now.
    Vector3 OriginAnchoredLocalPos() const;
    /// How far an animation has moved the widget from its original position. A layout that places the widget meanwhile keeps this distance.
    Vector3 slideOffset;

    FAction<UWidget*> onSizeChanged, onPosChanged;
    virtual void InvokePosChanged();
    virtual void InvokeSizeChanged();
    /// Called when a layout or the state of an `FController` has placed the widget. Animations now return to this place.
    void InvokePosAndSizeChanged();

    // --- Layout ---
    /// Returns the topmost widget that is laid out again when this widget changes. That is this widget itself if it is in no other widget's layout.
    UWidget* RootLayoutWidget() const;
    bool IsRootLayoutWidget() const { return RootLayoutWidget() == this; }
    /// Another widget, usually a container, that is laid out again when this one changes. Only used if the parent widget isn't a layout itself. Null
    /// if there is none.
    UWidget* BindingLayoutWidget() const { return bindingLayoutWidget_.Get(); }
    void SetBindingLayoutWidget(UWidget* widget);
    virtual void SetLayoutDirty();
    /// Cancels the pending layout that `SetLayoutDirty` has requested. This also cancels the requests of all other widgets in the same layout.
    void IgnoreLayoutDirty();

    /// Returns the width that the widget's text, picture or layout needs; without any of these, the present width. `GetPreferredHeight` does the same
    /// for the height. `crossSize` only matters for the height of a text: the width in which it has to fit; negative: the present width.
    virtual float GetPreferredWidth(float crossSize);
    virtual float GetPreferredHeight(float crossSize);
    /// Returns the width that a layout gives to the widget if its height is `crossSize`; negative: its present height. Without `AdaptiveWidth` this
    /// is the present width.
    float GetTargetWidth(float crossSize);
    float GetTargetHeight(float crossSize);
    float GetTargetSize(int axis, float crossSize) { return axis == 0 ? GetTargetWidth(crossSize) : GetTargetHeight(crossSize); }
    /// Resizes the widget to the size that a layout around it would give it. Sets the width first, because the height may depend on it.
    void TakeTargetSize();

    bool AdaptiveSize() const { return adaptiveWidth_ || adaptiveHeight_; }
    /// True: layouts make the widget as wide as its content needs, clamped between `MinWidth` and `MaxWidth`, plus `WidthExtension`. `MaxWidth` is
    /// ignored unless it is greater than `MinWidth`. `AdaptiveHeight` does the same for the height.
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

    bool IgnoreLayout() const { return ignoreLayout_; }  ///< true: the layout around this widget skips it, as if it weren't there
    void SetIgnoreLayout(bool isIgnored);
    void SetIgnoreLayoutQuietly(bool isIgnored) { ignoreLayout_ = isIgnored; }  ///< sets `IgnoreLayout` without asking for a new layout
    bool IndependentLayout() const { return independentLayout_; }  ///< true: the widget stands alone in its row (or column) of a layout
    void SetIndependentLayout(bool isIndependent);

    /// For `CanvasUpdateMgr` only: the queues of requested layouts in which `BeginCheckLayoutDirty` has found this widget, one bit for each.
    /// `EndCheckLayoutDirty` compares them with the present ones.
    int isCheckDirty = 0;

    // --- Fitting to the screen ---
    /// True: the widget fills the safe area, which is the part of the screen without notches. An edge whose `enabled...SafeArea` is false reaches the
    /// border of the screen.
    bool UseSafeArea() const { return useSafeArea_; }
    void SetUseSafeArea(bool isOn);
    bool enabledTopSafeArea = true, enabledBottomSafeArea = true, enabledLeftSafeArea = true, enabledRightSafeArea = true;
    void UpdateSizeWithSafeArea();
    bool UseBackgroundFilled() const { return useBackgroundFilled_; }  ///< true: the widget is scaled so that it covers the whole canvas
    void SetUseBackgroundFilled(bool isOn);
    void UpdateScreenAdaptor();
    /// True: the widget is moved back if a part of it leaves the safe area, which is the part of the screen without notches.
    bool EnabledConstrainToScreen() const { return enabledConstrainToScreen_; }
    void SetEnabledConstrainToScreen(bool isOn);

    // --- Relations ---
    bool RelationUsed() const { return !relations_.empty(); }
    void AddRelation(UWidget* target, ERelationType type, bool usePercentage);
    void RemoveRelation(UWidget* target, ERelationType type, bool usePercentage);
    void ClearRelation();
    /// Stores the present position and size of all widgets that this one follows (FRelation.h) as the new starting point: only later changes count.
    void SetRelationData();

    // --- Values that depend on the state of an `FController` ---
    const CT_Active& ActiveCtrl() const { return activeCtrl_; }
    float ActiveCtrlDelay() const { return activeCtrl_.delay; }
    void SetActiveCtrlDelay(float seconds) { activeCtrl_.delay = seconds; }
    bool ActiveCtrlValid() const;
    bool AttrCtrlsValid() const { return !attrCtrls_.empty(); }
    const std::vector<std::shared_ptr<AttrCtrl>>& AttrCtrls() const { return attrCtrls_; }
    /// Tells the widgets below this one that `controller` has changed its state. Stops at each nested `UComponent`: it is told, its content isn't.
    void InvokeChildrenPageChanged(FController& controller, bool isInstant);

    // --- Methods that templates bind to moments such as a click ---
    bool EventUsed() const { return !callbackEvents_.empty(); }
    const std::vector<std::shared_ptr<FCallback>>& CallbackEvents() const { return callbackEvents_; }
    bool HasSpecificTimeCallback(EInvokeTime time) const;
    virtual void InvokeCallback(EInvokeTime time, bool isInstant);
    void InvokeCallbackWithChildren(EInvokeTime time, bool includeInactive, bool isInstant);

    // --- Animation, preview and remarks ---
    bool disableAllTweenEffect = false;  ///< true: changes take effect immediately, without animations and sounds
    std::string previewUrl;
    FText remarkText;  ///< a designer's remark
    std::shared_ptr<FTextData> textData;
    const std::string& GetTypeName() const { return Class().name; }
    bool AnimToEndWhenDisabled() const { return animToEndWhenDisabled_; }
    /// The clip player on the same object; null if there is none.
    engine::ClipPlayer* Anim() const { return anim_.Get(); }
    virtual void SetForPreview(const std::string& value, const std::string& data);
    virtual void PreviewInRuntime() {}

    void ListFields(engine::FieldList& fieldList);

    // --- Callbacks of the engine. Derived classes override the hooks in the protected part instead, such as `OnInit` ---
    void OnCreated() final;
    void OnEnabled() final;
    void OnFirstFrame() final;
    void OnDisabled() final;
    void OnDestroyed() final;
    // --- Callbacks of the engine that derived classes may override. An override must also call the version of the base class ---
    void OnBeforeParentChange() override;
    void OnParentChanged() override;
    void OnRectChanged() override;
    void OnCanvasChanged() override;
    void OnAnimationWrote() override;

protected:
    /// Remembers the widget's original position, scale and opacity. Derived classes also look up their parts here. Called when the widget has got its
    /// parent widget, maybe more than once.
    virtual void CacheInRuntime();
    virtual void OnInit() {}  ///< called once, after `CacheInRuntime` of all widgets of the same template; parents first
    virtual void OnEnableInRuntime();
    virtual void StartInRuntime();  ///< called once, before the widget's first frame
    virtual void OnDisableInRuntime();
    virtual void OnDestroyInRuntime();
    virtual void OnWidgetDestroy();  ///< called once, when the widget is destroyed; parents first
    virtual void ClearEvent();  ///< removes all listeners of the widget's events

    /// Undoes `OnQuickHide`. Called when a change of visibility shows the widget again, or when the object of a hidden widget is deactivated.
    virtual void OnQuickShow() { isDeactiveByVisibility_ = false; }
    virtual void OnDefaultShow() { isDeactiveByVisibility_ = false; }  ///< called when the widget appears because its object was activated
    virtual void OnQuickHide() { isDeactiveByVisibility_ = true; }  ///< called when a change of visibility hides the widget; its object stays active
    virtual void OnDefaultHide() { isDeactiveByVisibility_ = false; }  ///< called when the widget's object is deactivated or destroyed

    /// Called when the visibility may have changed. Enables this component and its clip player if the widget is visible, or else disables them.
    virtual void SetRendererActive(bool isActive);
    virtual void SetRaycastActive(bool) {}  ///< called with true if touches may hit this widget, else with false
    virtual void ApplyRendererOpacity(float) {}  ///< called with `ActualRenderOpacity` whenever that may have changed

    virtual void OnControllerPageChanged(FController& controller, bool isInstant);
    virtual void OnLayoutSizeChanged() { SetLayoutDirty(); }
    virtual void TryPlayOpenSound() {}
    virtual void TryPlayCloseSound() {}
    virtual void OptimizeMemory() {}

    void CacheOriginPos();
    void CacheOriginScale();
    /// `AddSelfToList` adds this widget to a list, usually of all enabled widgets of its class. A widget can be in only one such list.
    /// `RemoveSelfFromList` removes it in constant time, but changes the order: the last widget moves into the gap.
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
    /// Position, size, anchors and pivot of the widget's rectangle. Stored when the widget is initialised, and each time that a layout, the safe area
    /// or the state of an `FController` places the widget.
    struct FCachedTransform {
        Vector2 anchoredPosition, sizeDelta, anchorMin, anchorMax, pivot;
    };

    // --- UWidget.cpp: tree and life ---
    /// What a widget has to know about its ancestors: its parent, the nearest `UComponent`, and the widget whose layout is rebuilt when this one
    /// changes. Passed from parent to child while a tree of widgets is initialised.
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
    bool StopHideWait();  ///< stops the timer of a delayed hiding; returns false if none was running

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
    int cachedVisibility_ = -1;  ///< value of `visibility_` that was applied last; -1: none yet
    mutable int parentVisibility_ = -1;  ///< cached visibilities of all ancestors, combined with bitwise OR; -1: not known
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
    bool enableCalled_ = false;  ///< true from `OnEnableInRuntime` until `OnDisableInRuntime`
    bool isSampling_ = false;
    bool isHiding_ = false;
    HideEnd hideEnd_ = HideEnd::None;
    engine::RoutineHandle hide_;
    engine::Callback<> afterDestroy_;
    EVisibility shownAs_ = EVisibility::Visible;  ///< value of `visibility_` before `DestroyWithAnim` made the widget ignore touches
    int currentIndex_ = -1;
};

template <class F>
void UWidget::ForEachChild(F&& visit) const {
    const Widgets present = children_;
    for (const Ref<UWidget>& child : present)
        if (child && child->parentWidget_ == this) visit(*child);
}

}  // namespace Lumora
