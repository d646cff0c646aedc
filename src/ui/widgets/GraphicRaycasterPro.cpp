#include "ui/widgets/GraphicRaycasterPro.h"

#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"
#include "engine/system/Screen.h"
#include "ui/core/CanvasUpdateMgr.h"
#include "ui/widgets/URaycastableWidget.h"

namespace Lumora {

REGISTER_COMPONENT(GraphicRaycasterPro)

namespace {

Vector3 Forward(const engine::Transform& transform) { return transform.Rotation() * Vector3(0, 0, 1); }

/// A point on the screen and the ray through it, computed once for all widgets.
struct Aim {
    Vector2 point;
    const engine::Camera* camera;
    engine::Camera::Ray ray = camera ? camera->ScreenToRay(point) : engine::Camera::Ray{point, {0, 0, 1}};

    /// Returns whether the ray hits a rectangle. `inwards` moves the hit towards the middle by this share, so that a near miss counts, too.
    bool Meets(const engine::RectTransform& rect, float inwards) const {
        const engine::Matrix4& place = rect.LocalToWorld();
        const Vector3 right{place.m[0], place.m[1], place.m[2]}, up{place.m[4], place.m[5], place.m[6]},
            origin{place.m[12], place.m[13], place.m[14]};
        const Vector3 normal = Cross(right, up);
        float slope = Dot(ray.direction, normal);
        if (slope == 0) return false;  // seen from the side, or scaled to nothing
        float distance = Dot(origin - ray.origin, normal) / slope;
        if (camera && distance < 0) return false;
        const Vector3 way = ray.origin + ray.direction * distance - origin;
        // If a rectangle is rotated below an object with uneven scales, its sides aren't at right angles.
        float xx = Dot(right, right), xy = Dot(right, up), yy = Dot(up, up), x = Dot(way, right), y = Dot(way, up), area = xx * yy - xy * xy;
        const Vector2 local{(x * yy - y * xy) / area, (y * xx - x * xy) / area};
        return rect.GetRect().Contains(engine::Lerp(local, rect.GetRect().Center(), inwards));
    }

    bool Hits(const URaycastableWidget& widget, float inwards = 0) const {
        const engine::CanvasRenderer* renderer = widget.CanvasRenderer();
        const engine::RectTransform* rect = widget.GetRectTransform();
        if (!widget.RaycastTarget() || !renderer || renderer->IsCulled() || !rect || !Meets(*rect, inwards)) return false;
        if (camera && camera->WorldToScreen(rect->Position()).z > camera->farPlane) return false;
        return widget.Raycast(point, camera);
    }
};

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
    return canvas && canvas->mode == engine::CanvasMode::Overlay ? canvas->RenderOrder() : Raycaster::RenderPriority();
}

void GraphicRaycasterPro::Raycast(const engine::PointerEvent& pointer, std::vector<engine::RaycastHit>& hits) {
    const engine::Canvas* canvas = GetCanvas();
    const engine::Vector2Int screen = engine::Screen::Size();
    const engine::Rect visible{0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)};
    if (!canvas || !visible.Contains(pointer.position)) return;

    engine::Camera* camera = EventCamera();
    const Aim aim{pointer.position, camera};
    // A button may shrink while it is pressed. A finger at its edge must still hit it, or the click would be lost.
    constexpr float SHRUNK = 0.1f;
    const engine::Object* held = pointer.isPressed ? pointer.pressHit.object.Get() : nullptr;
    URaycastableWidget* topmost = nullptr;
    int topmostDepth = -1;
    for (const Ref<URaycastableWidget>& candidate : RaycastMgr::GetRaycastableWidgetsForCanvas(canvas)) {
        if (!candidate || !aim.Hits(*candidate, &candidate->GetObject() == held ? SHRUNK : 0) || candidate->Depth() <= topmostDepth) continue;
        topmost = candidate.Get();
        topmostDepth = candidate->Depth();
    }
    if (!topmost) return;

    const engine::Transform& place = topmost->GetTransform();
    const Vector3 forward = Forward(place);
    if (ignoreReversedGraphics && Dot(camera ? Forward(camera->GetTransform()) : Vector3(0, 0, 1), forward) <= 0) return;

    engine::RaycastHit hit;
    if (camera && canvas->mode != engine::CanvasMode::Overlay) {
        hit.distance = Dot(forward, place.Position() - aim.ray.origin) / Dot(forward, aim.ray.direction);
        if (hit.distance < 0) return;
        hit.worldPosition = aim.ray.origin + aim.ray.direction * hit.distance;
    }
    hit.object = &topmost->GetObject();
    hit.raycaster = this;
    hit.index = static_cast<int>(hits.size());
    hit.depth = topmostDepth;
    const engine::Canvas& drawer = canvas->Drawer();  // a nested canvas may have no order of its own
    hit.sortingLayer = static_cast<int>(drawer.sortingLayer);
    hit.order = drawer.order;
    hit.renderOrder = canvas->RenderOrder();
    hit.worldNormal = -forward;
    hit.screenPosition = pointer.position;
    hits.push_back(std::move(hit));
}

bool GraphicRaycasterPro::IsRaycastAnyObject(const engine::Object& root, engine::Vector2 screenPoint) {
    const Aim aim{screenPoint, UWidget::UICamera()};
    for (const URaycastableWidget* widget : root.GetAllInChildren<URaycastableWidget>())
        if (widget->Depth() != -1 && aim.Hits(*widget)) return true;
    return false;
}

}  // namespace Lumora
