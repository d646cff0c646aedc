#include "engine/physics/Body.h"

#include <box2d/box2d.h>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Solid.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"

namespace engine {

REGISTER_COMPONENT(Body)

Vector2 Body::Velocity() const {
    if (!solid_) return {};
    b2Vec2 velocity = solid_->handle->GetLinearVelocity();
    return {velocity.x, velocity.y};
}

void Body::SetVelocity(Vector2 velocity) {
    if (!solid_) return;
    float speed = velocity.Length();
    if (speed > FASTEST) velocity *= FASTEST / speed;
    solid_->handle->SetLinearVelocity({velocity.x, velocity.y});
}

void Body::AddForce(Vector2 force) {
    if (solid_) solid_->handle->ApplyForceToCenter({force.x, force.y}, true);
}

void Body::OnEnabled() {
    GetScene().Physics().SolidOf(*this);
    ReattachColliders();
}

void Body::OnDisabled() {
    if (!solid_) return;
    ReattachColliders();
    // Colliders that stay active have found another body by now.
    if (solid_) GetScene().Physics().Remove(*solid_);
}

void Body::OnSceneChanged() {
    // The old world's solid goes with its last collider; a new one is made where the object stands now.
    if (!solid_) return;
    Vector2 velocity = Velocity();
    solid_->body = nullptr;
    solid_ = nullptr;
    GetScene().Physics().SolidOf(*this);
    ReattachColliders();
    SetVelocity(velocity);
}

void Body::ReattachColliders() {
    for (Collider* collider : GetObject().GetAllInChildren<Collider>()) collider->Reattach();
}

}  // namespace engine
