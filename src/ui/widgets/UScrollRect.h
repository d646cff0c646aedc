// Shows one widget, the content, through a view that scrolls. The player scrolls by dragging, flinging or with the wheel. The `maskTool` clips the
// view; pages and zoom are optional.
//
//     { "UScrollRect": { "rawContent": "home/map", "maskTool": { "maskType": "Rect" }, "scrollTool": { "scrollType": "Vertical" } } }
//
// The content is a copy of the template `rawContent`. It begins in the upper left corner of the view. If it scrolls on one axis only, it is as large
// as the view on the other one.
#pragma once

#include <optional>

#include "ui/containers/UMaskTool.h"
#include "ui/containers/UScrollTool.h"
#include "ui/containers/UZoomTool.h"
#include "ui/widgets/FControllerName.h"
#include "ui/widgets/IBubbleDraggable.h"
#include "ui/widgets/IScrollable.h"
#include "ui/widgets/UContentHost.h"

namespace Lumora {

class UScrollRect final : public UContentHost, public IBubbleDraggable, public IScrollable, public ICheckedWidget {
public:
    engine::RectTransform& View();

    // --- Scrolling ---
    /// Scrolls until the content has this anchored position, or comes as near to it as its edges allow. If this widget is disabled, that happens when
    /// it is next enabled, without an animation.
    void GoToPos(Vector2 pos, bool isInstant) override;
    /// Scrolls to the page with this index; a negative one means the last page. If this widget is disabled, that happens when it is next enabled,
    /// without an animation.
    void GoToPage(int page, bool isInstant);
    int PageMax() const { return scrollTool_.PageMax(); }  ///< the number of pages; 0 if the content doesn't scroll in pages
    void SetScrollDisabled(bool isDisabled) override;
    void StopScroll() override { scrollTool_.Stop(); }
    void SetDisabledEdgeSnap(bool isDisabled) { scrollTool_.SetDisabledEdgeSnap(isDisabled); }
    Vector2 NormalizedScrollPosition() const override { return scrollTool_.NormalizedPosition(); }
    void SetNormalizedScrollPosition(Vector2 position) override { scrollTool_.SetNormalizedPosition(position); }
    engine::Vector4 GetViewRange() const override { return scrollTool_.GetContentViewRange(); }
    bool NeedScrollable() const { return scrollTool_.NeedScrollable(); }
    UScrollTool& ScrollTool() { return scrollTool_; }
    UMaskTool& MaskTool() { return maskTool_; }
    UZoomTool& ZoomTool() { return zoomTool_; }

    // --- Events ---
    void RegisterToScrollEvent(const engine::Callback<Vector2>& listener) override { scrollTool_.onValueChanged.AddListener(listener); }
    void UnRegisterToScrollEvent(const engine::Callback<Vector2>& listener) override { scrollTool_.onValueChanged.RemoveListener(listener); }
    void RegisterToScrollEndEvent(const engine::Callback<>& listener) override { scrollTool_.onScrollEnd.AddListener(listener); }
    void UnRegisterToScrollEndEvent(const engine::Callback<>& listener) override { scrollTool_.onScrollEnd.RemoveListener(listener); }
    void RegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.AddListener(listener); }
    void UnRegisterToPageEvent(const engine::Callback<int>& listener) { scrollTool_.onPageChanged.RemoveListener(listener); }
    void RegisterToZoomEvent(const engine::Callback<float>& listener) { zoomTool_.onZoom.AddListener(listener); }
    void UnRegisterToZoomEvent(const engine::Callback<float>& listener) { zoomTool_.onZoom.RemoveListener(listener); }

    // --- Its size and its pages ---
    /// True: in each layout, the widget resizes itself to fit its content, on the axes for which `AdaptiveWidth` or `AdaptiveHeight` is true.
    bool SelfAdaptive() const { return selfAdaptive_; }
    void SetSelfAdaptive(bool isOn);
    /// Name of an `FController` (a switch between states) on the nearest component above this widget. The controller's state and the page in view
    /// have the same index: if one of them changes, the other follows.
    const std::string& PageControllerName() const { return pageControllerName_.controllerName; }
    void SetPageControllerName(const std::string& name);
    FController* PageController() const;

    // --- Drags that widgets inside it pass on, see IBubbleDraggable.h ---
    engine::RectTransform* GetRectTransform() const override { return UWidget::GetRectTransform(); }
    void OnBubbleInitDrag(FPointerEventData& eventData) override { InitDrag(eventData); }
    void OnBubbleBeginDrag(FPointerEventData& eventData) override { BeginDrag(eventData); }
    void OnBubbleEndDrag(FPointerEventData& eventData) override { EndDrag(eventData); }
    void OnBubbleDrag(FPointerEventData& eventData) override { FollowDrag(eventData); }

    float GetPreferredWidth(float crossSize) override;
    float GetPreferredHeight(float crossSize) override;
    void CalculateLayout() override;
    void SetLayout() override;
    void FindMistakes(const Report& report) const override;

    FIELDS_AND(UContentHost, maskTool_, scrollTool_, zoomTool_, selfAdaptive_, pageControllerName_)

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnDisableInRuntime() override;
    void OnWidgetDestroy() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;
    IDragTool& DragTool() override { return scrollTool_; }

private:
    void ListenForScrollType();
    void FollowPageController();
    void OnPageChanged(int page);

    UMaskTool maskTool_;
    UScrollTool scrollTool_;
    UZoomTool zoomTool_;
    bool selfAdaptive_ = false;
    FControllerName pageControllerName_;

    Ref<engine::RectTransform> view_;
    std::optional<Vector2> pendingPos_;
    std::optional<int> pendingPage_;
};

}  // namespace Lumora
