#include "engine/physics/Collider.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Solid.h"
#include "engine/scene/ClassRegistry.h"

namespace engine {

REGISTER_COMPONENT(BoxCollider)
REGISTER_COMPONENT(CircleCollider)
REGISTER_COMPONENT(PolygonCollider)

void Collider::OnEnabled() {
    isOn_ = true;
    ++activation_;
    PhysicsWorld::UpdateSolidOf(*this);
}

void Collider::OnDisabled() {
    isOn_ = false;
    PhysicsWorld::UpdateSolidOf(*this);
}

void Collider::OnParentChanged() { PhysicsWorld::UpdateSolidOf(*this); }
void Collider::OnSceneChanged() { PhysicsWorld::UpdateSolidOf(*this); }

void Collider::OnLayerChanged() {
    // Detached first, because contacts of the old layer end: on the new one, they all begin again.
    if (solid_) solid_->world->Detach(*this);
    PhysicsWorld::UpdateSolidOf(*this);
}

Rect Collider::Bounds() {
    if (!solid_) return {GetTransform().Position().x, GetTransform().Position().y, 0, 0};
    solid_->world->TakeWrites(*solid_);
    b2AABB box;
    fixture_->GetShape()->ComputeAABB(&box, solid_->handle->GetTransform(), 0);
    // The library keeps a skin of this width around polygons.
    float skin = fixture_->GetType() == b2Shape::e_polygon ? b2_polygonRadius : 0;
    return {box.lowerBound.x + skin, box.lowerBound.y + skin, box.upperBound.x - box.lowerBound.x - 2 * skin,
            box.upperBound.y - box.lowerBound.y - 2 * skin};
}

Vector2 Collider::ClosestPoint(Vector2 point) {
    Rect bounds = Bounds();
    return {Clamp(point.x, bounds.x, bounds.Right()), Clamp(point.y, bounds.y, bounds.Top())};
}

bool Collider::Contains(Vector2 point) {
    if (!solid_) return false;
    solid_->world->TakeWrites(*solid_);
    return fixture_->TestPoint({point.x, point.y});
}

Collider::Outline Collider::MakeScaledOutline() const {
    Outline outline = MakeOutline();
    for (size_t i = 0; i < outline.count; ++i) outline.corners[i] = {outline.corners[i].x * share.x, outline.corners[i].y * share.y};
    outline.radius *= std::min(share.x, share.y);
    return outline;
}

Collider::Outline BoxCollider::MakeOutline() const {
    Vector2 low = offset - size / 2, high = offset + size / 2;
    return {{low, {high.x, low.y}, high, {low.x, high.y}}, 4};
}

Collider::Outline CircleCollider::MakeOutline() const { return {{offset}, 1, radius}; }

void PolygonCollider::OnEnabled() {
    if (points.size() < 3 || points.size() > Outline::MOST_CORNERS) LogErrorAt(this, "expected 3 to 8 points, found {}", points.size());
    Collider::OnEnabled();
}

Collider::Outline PolygonCollider::MakeOutline() const {
    Outline outline;
    // At least 3 corners, since an outline with a single one is a circle.
    outline.count = std::clamp<size_t>(points.size(), 3, Outline::MOST_CORNERS);
    for (size_t i = 0; i < std::min(points.size(), outline.count); ++i) outline.corners[i] = points[i] + offset;
    return outline;
}

}  // namespace engine
