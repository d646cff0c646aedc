#include "engine/canvas/RectTransform.h"

#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

RectTransform* RectOf(const Object* object) { return object ? dynamic_cast<RectTransform*>(&object->GetTransform()) : nullptr; }

const bool registered = RegisterTransformKind({"rect", []() -> std::unique_ptr<Transform> { return std::make_unique<RectTransform>(); },
                                               &FieldsOf<RectTransform>, [](Transform& t) -> void* { return static_cast<RectTransform*>(&t); }});

}  // namespace

Vector2 RectTransform::ParentSize() const {
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    return parent ? parent->rect_.Size() : Vector2();
}

Vector3 RectTransform::Reference() const {
    const auto* parent = dynamic_cast<const RectTransform*>(Parent());
    if (!parent) return {};
    const Rect& above = parent->rect_;
    return {above.x + above.width * Lerp(anchorMin.x, anchorMax.x, pivot.x), above.y + above.height * Lerp(anchorMin.y, anchorMax.y, pivot.y)};
}

void RectTransform::Arrange() {
    Vector2 above = ParentSize();
    Vector2 now{(anchorMax.x - anchorMin.x) * above.x + size.x, (anchorMax.y - anchorMin.y) * above.y + size.y};
    Rect before = rect_;
    rect_ = {-pivot.x * now.x, -pivot.y * now.y, now.x, now.y};
    isArranging_ = true;
    Transform::SetLocalPosition(Reference() + position);
    isArranging_ = false;
    if (before == rect_) return;
    if (canvas_) canvas_->MarkChanged();
    if (!object_) return;

    bool isResized = isInUse_ && !(before.Size() == now) && object_->IsActive();
    auto components = object_->Components();
    for (Component* component : components)
        if (isResized) Guarded(component, "OnRectChanged", [&] { component->OnRectChanged(); });
    auto children = object_->Children();
    for (Object* child : children)
        if (RectTransform* rect = RectOf(child)) rect->Arrange();
}

void RectTransform::SetAnchors(Vector2 low, Vector2 high) {
    anchorMin = low;
    anchorMax = high;
    Arrange();
}
void RectTransform::SetPivot(Vector2 newPivot) {
    pivot = newPivot;
    Arrange();
}
void RectTransform::SetAnchoredPosition(const Vector3& newPosition) {
    position = newPosition;
    Arrange();
}
void RectTransform::SetSizeDelta(Vector2 delta) {
    size = delta;
    Arrange();
}
void RectTransform::SetSize(Vector2 newSize) {
    Vector2 above = ParentSize();
    SetSizeDelta({newSize.x - (anchorMax.x - anchorMin.x) * above.x, newSize.y - (anchorMax.y - anchorMin.y) * above.y});
}

void RectTransform::SetInsetAndSize(RectEdge edge, float inset, float newSize) {
    bool isHorizontal = edge == RectEdge::Left || edge == RectEdge::Right, isFar = edge == RectEdge::Right || edge == RectEdge::Top;
    float anchor = isFar ? 1.0f : 0.0f;
    float share = isHorizontal ? pivot.x : pivot.y;
    float place = isFar ? -(inset + newSize * (1 - share)) : inset + newSize * share;
    if (isHorizontal) anchorMin.x = anchorMax.x = anchor, position.x = place, size.x = newSize;
    else anchorMin.y = anchorMax.y = anchor, position.y = place, size.y = newSize;
    Arrange();
}

void RectTransform::SwapAxes() {
    Vector2 newSize{rect_.height, rect_.width};
    std::swap(pivot.x, pivot.y);
    SetSize(newSize);
    SwapAxesOfChildren();
}

void RectTransform::SwapAxesOfChildren() {
    for (Object* child : object_->Children()) {
        auto* rect = dynamic_cast<RectTransform*>(&child->GetTransform());
        if (!rect) continue;
        for (Vector2* value : {&rect->anchorMin, &rect->anchorMax, &rect->pivot, &rect->size}) std::swap(value->x, value->y);
        std::swap(rect->position.x, rect->position.y);
        rect->Arrange();
        rect->SwapAxesOfChildren();
    }
}

void RectTransform::SetLocalPosition(const Vector3& localPosition) {
    if (!isArranging_) position = localPosition - Reference();
    Transform::SetLocalPosition(localPosition);
}

void RectTransform::SetByCanvas(Vector2 newSize) {
    anchorMin = anchorMax = {0, 0};
    pivot = {0.5f, 0.5f};
    size = newSize;
    position = LocalPosition();
    Arrange();
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    return {ToWorld({rect_.x, rect_.y}), ToWorld({rect_.x, rect_.Top()}), ToWorld({rect_.Right(), rect_.Top()}), ToWorld({rect_.Right(), rect_.y})};
}

bool RectTransform::ScreenToLocal(Vector2 screen, const Camera* camera, Vector2& local) const {
    Vector3 point(screen);
    if (camera) {
        Camera::Ray ray = camera->ScreenToRay(screen);
        Vector3 normal = Rotation() * Vector3(0, 0, 1);
        float slope = Dot(ray.direction, normal);
        if (std::abs(slope) < 1e-6f) return false;
        float distance = Dot(Position() - ray.origin, normal) / slope;
        if (distance < 0) return false;
        point = ray.origin + ray.direction * distance;
    }
    local = ToLocal(point).XY();
    return true;
}

bool RectTransform::ContainsScreenPoint(Vector2 screen, const Camera* camera) const {
    Vector2 local;
    return ScreenToLocal(screen, camera, local) && rect_.Contains(local);
}

// --- Canvas and tree -----------------------------------------------------------------------------------------------

void RectTransform::Touch() {
    Transform::Touch();
    if (canvas_) canvas_->MarkChanged();
}

std::unique_ptr<Transform> RectTransform::Clone() const {
    auto copy = std::make_unique<RectTransform>();
    copy->anchorMin = anchorMin;
    copy->anchorMax = anchorMax;
    copy->pivot = pivot;
    copy->position = position;
    copy->size = size;
    copy->rect_ = rect_;
    copy->position_ = position_;
    copy->rotation_ = rotation_;
    copy->scale_ = scale_;
    return copy;
}

void RectTransform::FindCanvas() {
    Canvas* found = nullptr;
    for (Object* object = object_; object && !found; object = object->Parent()) {
        auto* canvas = object->Get<Canvas>();
        if (canvas && canvas->IsActiveAndEnabled()) found = canvas;
    }
    bool isOther = found != canvas_.Get();
    if (canvas_) canvas_->MarkChanged();
    canvas_ = found;
    if (found) found->MarkChanged();
    if (!isOther) return;
    auto components = object_->Components();
    for (Component* component : components)
        if (component->IsAlive()) Guarded(component, "OnCanvasChanged", [&] { component->OnCanvasChanged(); });
}

void RectTransform::OnFirstActivated() {
    FindCanvas();
    Arrange();
    isInUse_ = true;
    auto components = object_->Components();
    for (Component* component : components) Guarded(component, "OnRectChanged", [&] { component->OnRectChanged(); });
}

void RectTransform::OnParentChanged() {
    Arrange();
    auto find = [](auto& self, Object& object) -> void {
        if (RectTransform* rect = RectOf(&object)) rect->FindCanvas();
        auto children = object.Children();  // who hears of it may add, move or destroy any of them
        for (Object* child : children)
            if (child->IsAlive()) self(self, *child);
    };
    find(find, *object_);
}

}  // namespace engine
