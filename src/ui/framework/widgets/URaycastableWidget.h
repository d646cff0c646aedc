// The base class of widgets that touches can hit: all drawables, and invisible areas such as `URayBox`.
//
// Visibility and opacity alone decide whether touches can hit a widget. While they can, it is registered for its canvas in `RaycastMgr`.
#pragma once

#include "engine/canvas/CanvasRenderer.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class URaycastableWidget : public UWidget {
public:
    /// Null until the widget is placed, which adds a renderer if the object has none.
    engine::CanvasRenderer* CanvasRenderer() const { return canvasRenderer_.Get(); }
    /// Its place in the drawing order of the canvas; higher ones cover lower ones. -1 if its renderer is off or on no canvas.
    int Depth() const;

    virtual bool RaycastTarget() const { return raycastTarget_; }
    /// Returns whether a point inside the rectangle hits the widget. Derived classes also check masks and their shape.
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
    Ref<engine::Canvas> registeredAt_;  ///< the canvas that it is registered for in `RaycastMgr`; null: none
    bool raycastTarget_ = false;
};

}  // namespace Lumora
