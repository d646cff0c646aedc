#include "engine/physics/Collider.h"

#include <box2d/box2d.h>

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Solid.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"

namespace engine {

REGISTER_COMPONENT(BoxCollider)
REGISTER_COMPONENT(CircleCollider)
REGISTER_COMPONENT(PolygonCollider)

void Collider::OnEnabled() { GetScene().Physics().Attach(*this); }
void Collider::OnDisabled() {
    if (solid_) solid_->world->Detach(*this);
}
void Collider::OnParentChanged() { Reattach(); }
void Collider::OnSceneChanged() { Reattach(); }
void Collider::OnLayerChanged() { Reattach(); }

void Collider::Reattach() {
    if (!solid_) return;
    solid_->world->Detach(*this);
    if (IsActiveAndEnabled()) GetScene().Physics().Attach(*this);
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

Collider::Outline BoxCollider::MakeOutline() const {
    Vector2 low = offset - size / 2, high = offset + size / 2;
    return {{low, {high.x, low.y}, high, {low.x, high.y}}, 0};
}

bool BoxCollider::IsOutlineUnchanged() const {
    return own_.corners.size() == 4 && own_.corners[0] == offset - size / 2 && own_.corners[2] == offset + size / 2;
}

Collider::Outline CircleCollider::MakeOutline() const { return {{offset}, radius}; }
bool CircleCollider::IsOutlineUnchanged() const { return own_.radius == radius && own_.corners[0] == offset; }

Collider::Outline PolygonCollider::MakeOutline() const {
    Outline outline{points, 0};
    for (Vector2& corner : outline.corners) corner += offset;
    return outline;
}
bool PolygonCollider::IsOutlineUnchanged() const { return own_ == MakeOutline(); }

}  // namespace engine
