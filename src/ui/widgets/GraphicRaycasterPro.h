// Finds the topmost widget under a pointer (a finger or the mouse), for the event system. Searches the canvas on the same object.
#pragma once

#include "engine/canvas/EventSystem.h"

namespace engine {
class Canvas;
}

namespace Lumora {

class URaycastableWidget;

class GraphicRaycasterPro final : public engine::Raycaster {
public:
    /// True: if the topmost widget under the pointer is seen from behind, the pointer hits nothing on this canvas, not even the widgets below.
    bool ignoreReversedGraphics = true;

    void Raycast(const engine::PointerEvent& pointer, std::vector<engine::RaycastHit>& hits) override;
    engine::Camera* EventCamera() const override;
    int SortPriority() const override;
    int RenderPriority() const override;
    bool HoldsPresses() const override { return true; }

    /// Returns whether a point hits any widget on `root` or its descendants, even if other widgets cover it.
    static bool IsRaycastAnyObject(const engine::Object& root, engine::Vector2 screenPoint);

    FIELDS(ignoreReversedGraphics)

private:
    engine::Canvas* GetCanvas() const;
};

}  // namespace Lumora
