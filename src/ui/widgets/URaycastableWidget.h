// The base class of widgets that touches can hit: drawables such as pictures and texts, and invisible areas (`URayBox`).
//
// Touches are switched on and off by the widget's visibility and opacity; see `UWidget::IsRaycastable`. While they are on, the widget is registered
// for its canvas in `RaycastMgr`.
#pragma once

#include "engine/canvas/CanvasRenderer.h"
#include "ui/widgets/UWidget.h"

namespace Lumora {

class URaycastableWidget : public UWidget {
public:
    /// The renderer on the same object. Null until the widget is initialised, which adds a renderer if there is none.
    engine::CanvasRenderer* CanvasRenderer() const { return canvasRenderer_.Get(); }
    /// The widget's position in the drawing order of its canvas; widgets with a higher one are drawn above it. -1 if its renderer is disabled or on
    /// no canvas.
    int Depth() const;

    virtual bool RaycastTarget() const { return raycastTarget_; }
    /// Returns whether a touch hits the widget at a point inside its rectangle. Derived classes also check masks and their own shape.
    virtual bool Raycast(Vector2 screenPoint, const engine::Camera* eventCamera) const;

    void OnBeforeParentChange() override;
    void OnParentChanged() override;
    void OnCanvasChanged() override;

protected:
    virtual void SetRaycastTarget(bool isTarget);
    void SetRaycastActive(bool isActive) override { SetRaycastTarget(isActive); }
    void CacheInRuntime() override;
    void OnEnableInRuntime() override;
    void OnDisableInRuntime() override;

private:
    void Register();
    void Unregister();

    Ref<engine::CanvasRenderer> canvasRenderer_;
    Ref<engine::Canvas> registeredAt_;  ///< the canvas for which the widget is registered in `RaycastMgr`; null: none
    bool raycastTarget_ = false;
};

}  // namespace Lumora
