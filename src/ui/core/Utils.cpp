#include "ui/core/Utils.h"

#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Scene.h"
#include "engine/system/Input.h"
#include "ui/core/Defines.h"
#include "ui/core/ListPool.h"
#include "ui/core/ScreenMgr.h"
#include "ui/core/UIConfig.h"
#include "ui/widgets/GraphicRaycasterPro.h"
#include "ui/widgets/UWidget.h"

using engine::Camera, engine::Object, engine::Rect, engine::RectTransform, engine::Transform, engine::Vector2, engine::Vector3;

namespace Lumora {

std::function<void(UWidget&)> Utils::onInstantiateWidget;

// --- Objects and widgets -------------------------------------------------------------------------------------------------

Object& Utils::CreateUIObject(std::string name, Object* parent) {
    Object& object = engine::Copy(Defines::EmptyObject(), parent);
    object.SetName(std::move(name));
    if (parent) object.SetLayer(parent->LayerNumber());
    return object;
}

UWidget* Utils::BaseInstantiateWidget(const UWidget* source, Object* parent) {
    if (!source) return nullptr;
    UWidget* widget = engine::Copy(source->GetObject(), parent).Get<UWidget>();
    widget->TryInit();
    if (onInstantiateWidget) onInstantiateWidget(*widget);
    return widget;
}

UWidget* Utils::InstantiateWidget(const UWidget* source, Object* parent) {
    UWidget* widget = BaseInstantiateWidget(source, parent);
    if (!widget) return nullptr;
    const Vector3 whole{1, 1, 1};
    widget->GetTransform().SetLocalScale(whole);
    widget->SetOriginLooks(whole, widget->OriginRenderOpacity());  // else the copy would take over the source's scale after its first press
    widget->GetTransform().SetLocalRotation({});
    if (!source->GetObject().IsActiveSelf()) widget->SetActive(true);  // if the source is active, only a page can have hidden the copy
    return widget;
}

void Utils::RefuseWidget(UWidget& made) {
    engine::LogErrorAt(&made, "the template's widget is a {}, but another class is needed here", made.Class().name);
    made.DestroySafely();
}

void Utils::SetLayer(Object& object, engine::Layer layer, bool includeChildren) {
    object.SetLayer(layer);
    if (!includeChildren) return;
    for (Object* child : object.Children()) SetLayer(*child, layer, true);
}

std::string Utils::GetFindPath(const Object& root, const Object& target) {
    std::string path = target.Name();
    for (const Object* above = target.Parent(); above && above != &root; above = above->Parent()) path = above->Name() + "/" + path;
    return path;
}

void Utils::DestroyAllChildren(Object& object) {
    auto children = ListPool<Object*>::Get();
    *children = object.Children();
    for (Object* child : children) engine::Destroy(child);
}

bool Utils::IsHovered(const Object& object, Vector2 worldPos) {
    constexpr int HIDDEN_IN_HIERARCHY = 1;
    auto* rect = dynamic_cast<RectTransform*>(&object.GetTransform());
    return rect && !(object.hideFlags & HIDDEN_IN_HIERARCHY) && ExtensionMethod::GetRectBound(*rect).Contains(worldPos);
}

Rect Utils::GetMeshBounds(const Object& target, bool includeChildren) {
    Vector2 low = target.GetTransform().Position().XY(), high = low;
    for (engine::MeshRenderer* renderer : target.GetAllInChildren<engine::MeshRenderer>()) {
        const Rect local = renderer->mesh.Bounds();
        auto toWorld = [&](float x, float y) { return renderer->GetTransform().ToWorld({x, y}).XY(); };
        const Vector2 corners[] = {toWorld(local.x, local.y), toWorld(local.Right(), local.y), toWorld(local.x, local.Top()),
                                   toWorld(local.Right(), local.Top())};
        if (!includeChildren) low = high = corners[0];
        for (Vector2 corner : corners) {
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
        if (!includeChildren) break;
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// --- Cameras and canvases ------------------------------------------------------------------------------------------------

void Utils::SyncUICameraSetting(Camera& camera) {
    const UIConfig& config = UIConfig::Instance();
    camera.GetObject().SetLayer(Defines::LAYER_UI);
    camera.cullingMask = 1u << static_cast<int>(Defines::LAYER_UI);
    camera.GetTransform().SetLocalPosition({0, 0, -config.ActPlaneDistance()});
    camera.isOrthographic = config.orthographic;
    camera.size = config.standardResolution.y / 2;
    camera.fieldOfView = static_cast<float>(config.cameraFOV);
    camera.clears = false;  // the UI is drawn over the game's picture
}

void Utils::SyncCanvasScalerSetting(engine::Canvas& canvas) {
    canvas.reference = UIConfig::Instance().CanvasScalerResolution();
    canvas.Fit();
}

void Utils::ForceUpdateCanvasesSafely() { engine::Canvases::UpdateNow(); }

// --- Places --------------------------------------------------------------------------------------------------------------

Vector3 Utils::ScreenToWorldPoint(const Camera* uiCamera, Vector2 screenPos) {
    if (!uiCamera) return screenPos;
    return uiCamera->ScreenToWorld({screenPos.x, screenPos.y, UWidget::RootPosition().z - uiCamera->GetTransform().Position().z});
}

Vector2 Utils::ScreenPointToLocalPoint(const Camera* uiCamera, const RectTransform& rect, Vector2 screenPos) {
    Vector2 local;
    return rect.ScreenToLocal(screenPos, uiCamera, local) ? local : Vector2();
}

bool Utils::WorldPointToLocalPoint(const Camera& worldCamera, const Camera* uiCamera, const Vector3& worldPos, const RectTransform& rect,
                                   Vector2& localPos) {
    localPos = {};
    Vector3 screen = worldCamera.WorldToScreen(worldPos);
    return screen.z > 0 && rect.ScreenToLocal(screen.XY(), uiCamera, localPos);
}

Vector3 Utils::AnchoredPositionToLocalPosition(const RectTransform& rect, Vector2 anchoredPosition, Vector2 sizeDelta, Vector2 anchorMin,
                                               Vector2 pivot, Vector2 rectSize) {
    const Object* above = rect.GetObject().Parent();
    auto* parent = above ? dynamic_cast<const RectTransform*>(&above->GetTransform()) : nullptr;
    if (!parent) return rect.LocalPosition();
    const Rect& area = parent->GetRect();
    return {anchoredPosition.x + pivot.x * (rectSize.x - sizeDelta.x) + area.x + anchorMin.x * area.width,
            anchoredPosition.y + pivot.y * (rectSize.y - sizeDelta.y) + area.y + anchorMin.y * area.height};
}

void Utils::MatchScale(Transform& source, const Transform& target) {
    Vector3 scale = target.LocalScale();
    if (const Object* parent = source.GetObject().Parent()) {
        Vector3 above = parent->GetTransform().Scale();
        scale = ExtensionMethod::IsNoZero(above) ? Vector3(scale.x / above.x, scale.y / above.y, scale.z / above.z) : Vector3(1, 1, 1);
    }
    source.SetLocalScale(scale);
}

void Utils::ConstrainToRootCanvas(RectTransform& target) {
    engine::Canvas* canvas = UWidget::RootCanvas();
    if (!canvas) return;
    ScreenMgr::Anchors safe = ScreenMgr::GetSafeAreaAnchor(true, true, true, true);
    Rect region = ExtensionMethod::GetRectBoundWithSizeAndAnchor(canvas->GetRectTransform(), target, safe.min, safe.max);
    Vector3 place = target.Position();
    Vector3 nearest{engine::Clamp(place.x, region.x, region.Right()), engine::Clamp(place.y, region.y, region.Top()), place.z};
    if (!(nearest == place)) target.SetPosition(nearest);
}

bool Utils::IsTouchBegan(Vector2& position) {
    using engine::Input;
    for (const engine::Touch& touch : Input::Touches()) {
        if (touch.phase != engine::TouchPhase::Began) continue;
        position = touch.position;
        return true;
    }
    position = Input::MousePosition();
    return Input::WasMousePressed(0) || Input::WasMousePressed(1) || Input::WasMousePressed(2) || !engine::IsNoDirection(Input::Wheel());
}

bool Utils::TakeTouchBeside(Vector2 position, std::initializer_list<const UWidget*> widgets) {
    for (const UWidget* widget : widgets)
        if (widget && GraphicRaycasterPro::IsRaycastAnyObject(widget->GetObject(), position)) return false;
    engine::EventSystem::Get().Spend(position);
    return true;
}

}  // namespace Lumora
