#include "ui/framework/widgets/GraphicRaycasterPro.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/system/Screen.h"
#include "ui/framework/core/CanvasUpdateMgr.h"
#include "ui/framework/widgets/URaycastableWidget.h"

namespace Lumora {

REGISTER_COMPONENT(GraphicRaycasterPro)

namespace {

Vector3 Forward(const engine::Transform& transform) { return transform.Rotation() * Vector3(0, 0, 1); }

bool IsHit(const URaycastableWidget& widget, Vector2 point, const engine::Camera* camera) {
    const engine::CanvasRenderer* renderer = widget.CanvasRenderer();
    const engine::RectTransform* rect = widget.GetRectTransform();
    if (!widget.RaycastTarget() || !renderer || renderer->IsCulled() || !rect) return false;
    if (!rect->ContainsScreenPoint(point, camera)) return false;
    if (camera && camera->WorldToScreen(rect->Position()).z > camera->farPlane) return false;
    return widget.Raycast(point, camera);
}

}  // namespace

engine::Canvas* GraphicRaycasterPro::GetCanvas() const { return GetObject().Get<engine::Canvas>(); }

engine::Camera* GraphicRaycasterPro::EventCamera() const {
    engine::Canvas* canvas = GetCanvas();
    return canvas ? canvas->EventCamera() : nullptr;
}

int GraphicRaycasterPro::SortPriority() const {
    const engine::Canvas* canvas = GetCanvas();
    return canvas && canvas->mode == engine::CanvasMode::Overlay ? canvas->order : Raycaster::SortPriority();
}

int GraphicRaycasterPro::RenderPriority() const {
    engine::Canvas* canvas = GetCanvas();
    return canvas && canvas->mode == engine::CanvasMode::Overlay ? canvas->Root()->order : Raycaster::RenderPriority();
}

void GraphicRaycasterPro::Raycast(const engine::PointerEvent& pointer, std::vector<engine::RaycastHit>& hits) {
    const engine::Canvas* canvas = GetCanvas();
    const engine::Vector2Int screen = engine::Screen::Size();
    const engine::Rect visible{0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)};
    if (!canvas || !visible.Contains(pointer.position)) return;

    engine::Camera* camera = EventCamera();
    URaycastableWidget* topmost = nullptr;
    int topmostDepth = -1;
    for (const Ref<URaycastableWidget>& candidate : RaycastMgr::GetRaycastableWidgetsForCanvas(canvas)) {
        int depth = candidate ? candidate->Depth() : -1;  // asked first: what lies below the best one needs no test
        if (depth <= topmostDepth || !IsHit(*candidate, pointer.position, camera)) continue;
        topmost = candidate.Get();
        topmostDepth = depth;
    }
    if (!topmost) return;

    const engine::Transform& place = topmost->GetTransform();
    const Vector3 forward = Forward(place);
    if (ignoreReversedGraphics && Dot(camera ? Forward(camera->GetTransform()) : Vector3(0, 0, 1), forward) <= 0) return;

    engine::RaycastHit hit;
    if (camera && canvas->mode != engine::CanvasMode::Overlay) {
        engine::Camera::Ray ray = camera->ScreenToRay(pointer.position);
        hit.distance = Dot(forward, place.Position() - ray.origin) / Dot(forward, ray.direction);
        if (hit.distance < 0) return;
        hit.worldPosition = ray.origin + ray.direction * hit.distance;
    }
    hit.object = &topmost->GetObject();
    hit.raycaster = this;
    hit.index = static_cast<int>(hits.size());
    hit.depth = topmostDepth;
    hit.sortingLayer = static_cast<int>(canvas->sortingLayer);
    hit.order = canvas->order;
    hit.worldNormal = -forward;
    hit.screenPosition = pointer.position;
    hits.push_back(std::move(hit));
}

bool GraphicRaycasterPro::IsRaycastAnyObject(const engine::Object& root, engine::Vector2 screenPoint) {
    for (const URaycastableWidget* widget : root.GetAllInChildren<URaycastableWidget>())
        if (widget->Depth() != -1 && IsHit(*widget, screenPoint, UWidget::UICamera())) return true;
    return false;
}

}  // namespace Lumora
