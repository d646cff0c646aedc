#include "engine/canvas/RectTransform.h"

#include <algorithm>
#include <iterator>

#include "engine/base/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/scene/Object.h"

namespace engine {

namespace {

RectTransform* RectOf(const Object* object) { return object ? dynamic_cast<RectTransform*>(&object->GetTransform()) : nullptr; }

/// Returns the nearest active canvas on this object or one of its ancestors.
Canvas* CanvasOf(const Object* object) {
    for (; object; object = object->Parent())
        if (auto* canvas = object->Get<Canvas>(); canvas && canvas->IsActiveAndEnabled()) return canvas;
    return nullptr;
}

/// The words that templates may write in place of `anchorMin` and `anchorMax`: "rect": "fill", or "rect": { "anchor": "top", ... }.
constexpr struct {
    std::string_view word;
    Vector2 low, high;
} ANCHORS[] = {
    {"topLeft", {0, 1}, {0, 1}},    {"top", {0.5f, 1}, {0.5f, 1}},          {"topRight", {1, 1}, {1, 1}},
    {"left", {0, 0.5f}, {0, 0.5f}}, {"middle", {0.5f, 0.5f}, {0.5f, 0.5f}}, {"right", {1, 0.5f}, {1, 0.5f}},
    {"bottomLeft", {0, 0}, {0, 0}}, {"bottom", {0.5f, 0}, {0.5f, 0}},       {"bottomRight", {1, 0}, {1, 0}},
    {"topEdge", {0, 1}, {1, 1}},    {"bottomEdge", {0, 0}, {1, 0}},         {"fill", {0, 0}, {1, 1}},
};

}  // namespace

bool RectTransform::TakeAnchor(std::string_view word) {
    const auto anchor = std::ranges::find(ANCHORS, word, [](const auto& known) { return known.word; });
    if (anchor == std::end(ANCHORS)) return false;
    anchorMin = anchor->low;
    anchorMax = anchor->high;
    if (word == "fill") position = {}, size = {};
    return true;
}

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
    std::vector<Ref<RectTransform>> resized;
    ArrangeTree(resized);
    for (const Ref<RectTransform>& rect : resized) {
        if (!rect || rect->toldRect_ == rect->rect_) continue;  // destroyed, or told already because an earlier notice has arranged it
        rect->toldRect_ = rect->rect_;
        rect->Tell("OnRectChanged", &Component::OnRectChanged);
    }
}

void RectTransform::ArrangeTree(std::vector<Ref<RectTransform>>& resized) {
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
    if (isInUse_ && object_->IsActive()) resized.emplace_back(this);
    else toldRect_ = rect_;  // no notice for inactive objects: their components read the rectangle when they are enabled
    for (Object* child : object_->Children())
        if (RectTransform* rect = RectOf(child)) rect->ArrangeTree(resized);
}

void RectTransform::Tell(const char* name, void (Component::*notice)()) {
    auto components = object_->Components();  // a notice may change or destroy anything
    for (Component* component : components)
        if (component->IsAlive()) Guarded(component, name, [&] { (component->*notice)(); });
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

bool RectTransform::ContainsScreenPoint(Vector2 screen, const Camera* camera, const Vector4& inset) const {
    Vector2 local;
    Rect area{rect_.x + inset.x, rect_.y + inset.y, rect_.width - inset.x - inset.z, rect_.height - inset.y - inset.w};
    return ScreenToLocal(screen, camera, local) && area.Contains(local);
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

void RectTransform::FindCanvas(Canvas* above) {
    auto* own = object_->Get<Canvas>();
    if (own && own->IsActiveAndEnabled()) {
        if (canvas_) canvas_->MarkOrderChanged();  // the nested canvas moves from one canvas to another, with all that it holds
        own->above_ = above;
        above = own;
    }
    if (canvas_) canvas_->MarkOrderChanged();
    canvas_ = above;
    if (canvas_) canvas_->MarkOrderChanged();
}

void RectTransform::OnFirstActivated() {
    FindCanvas(CanvasOf(object_->Parent()));
    Arrange();
    isInUse_ = true;
    toldRect_ = rect_;
    Ref<RectTransform> self = this;
    if (canvas_) Tell("OnCanvasChanged", &Component::OnCanvasChanged);
    if (self) Tell("OnRectChanged", &Component::OnRectChanged);
}

void RectTransform::OnParentChanged() {
    Ref<RectTransform> self = this;
    Arrange();
    if (!self) return;
    // First find all canvases, then send the notices, since a notice may change the tree. Objects below a nested canvas keep that canvas, but
    // are told as well: another canvas may draw it from here on.
    std::vector<Ref<RectTransform>> changed;
    auto find = [&](auto& down, const Object& object, Canvas* above, bool isElsewhere) -> void {
        if (RectTransform* rect = RectOf(&object)) {
            Ref<Canvas> before = rect->canvas_;
            rect->FindCanvas(above);
            above = rect->GetCanvas();
            isElsewhere |= before != rect->canvas_;
            if (rect->isInUse_ && isElsewhere) changed.emplace_back(rect);
        }
        for (Object* child : object.Children()) down(down, *child, above, isElsewhere);
    };
    find(find, *object_, CanvasOf(object_->Parent()), false);
    for (const Ref<RectTransform>& rect : changed)
        if (rect) rect->Tell("OnCanvasChanged", &Component::OnCanvasChanged);
}

}  // namespace engine
