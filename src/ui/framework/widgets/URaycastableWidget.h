// A widget that touches can hit: everything drawn, and the invisible ray boxes.
//
// Whether it is a target follows from its visibility and opacity alone. While it is one, its canvas's raycaster knows it.
#pragma once

#include "engine/canvas/CanvasRenderer.h"
#include "ui/framework/widgets/UWidget.h"

namespace Lumora {

class URaycastableWidget : public UWidget {
public:
    /// Added when it is placed, if its object has none; null before.
    engine::CanvasRenderer* CanvasRenderer() const { return canvasRenderer_.Get(); }
    /// Its place in what the canvas draws; -1 when it is not drawn.
    int Depth() const;

    virtual bool RaycastTarget() const { return raycastTarget_; }
    /// Whether a point within its rectangle hits it: derived classes look at their shape.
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
    Ref<engine::Canvas> registeredAt_;  ///< whose raycaster knows it
    bool raycastTarget_ = false;
};

}  // namespace Lumora
