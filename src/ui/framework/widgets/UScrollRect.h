// Shows one widget, the content, through a clipped view. The player scrolls it by dragging, flinging or the wheel; pages and zoom are optional.
//
//     { "UScrollRect": { "rawContent": "home/map", "maskTool": { "maskType": "Rect" }, "scrollTool": { "scrollType": "Vertical" } } }
//
// The content is a copy of the template `rawContent`. It starts in the upper left corner of the view, and decides its own size.
#pragma once

#include <optional>

#include "ui/framework/containers/UMaskTool.h"
#include "ui/framework/containers/UScrollTool.h"
#include "ui/framework/containers/UZoomTool.h"
#include "ui/framework/widgets/FControllerName.h"
#include "ui/framework/widgets/IBubbleDraggable.h"
#include "ui/framework/widgets/IScrollable.h"
#include "ui/framework/widgets/UContentHost.h"

namespace Lumora {

class UScrollRect final : public UContentHost, public IBubbleDraggable, public IScrollable, public ICheckedWidget {
public:
    engine::RectTransform& View();

    // --- Scrolling ---
    // If the widget is inactive, `GoToPos` and `GoToPage` take effect when it is enabled, without an animation. If both were called, only
    // `GoToPage` counts.
    void GoToPos(Vector2 pos, bool isInstant) override;
    void GoToPage(int page, bool isInstant);  ///< scrolls to a page by its index; a negative one means the last page
    int PageMax() const { return scrollTool_.PageMax(); }  ///< number of pages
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
    /// After each layout, resizes itself to fit its content on the axes with `AdaptiveWidth`, `AdaptiveHeight`.
    bool SelfAdaptive() const { return selfAdaptive_; }
    void SetSelfAdaptive(bool isOn);
    /// Name of a controller (FController.h) of the component around this widget. Its current page and the scroll page are kept the same: if one of
    /// them changes, the other follows.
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
