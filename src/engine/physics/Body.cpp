#include "engine/physics/Body.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Solid.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Scene.h"

namespace engine {

REGISTER_COMPONENT(Body)

Vector2 Body::Velocity() const {
    if (!solid_) return velocity_;
    b2Vec2 velocity = solid_->handle->GetLinearVelocity();
    return {velocity.x, velocity.y};
}

void Body::SetVelocity(Vector2 velocity) {
    float speed = velocity.Length();
    if (speed > FASTEST) velocity *= FASTEST / speed;
    if (!solid_) {
        velocity_ = velocity;
        return;
    }
    PhysicsWorld::TakeKind(*solid_);  // the library would refuse it if the body was static until this call
    solid_->handle->SetLinearVelocity({velocity.x, velocity.y});
}

void Body::AddForce(Vector2 force) {
    if (!solid_) return;
    PhysicsWorld::TakeKind(*solid_);
    solid_->handle->ApplyForceToCenter({force.x, force.y}, true);
}

void Body::OnEnabled() {
    MoveTo(&GetScene().Physics().Add(*this));
    for (Collider* collider : GetObject().GetAllInChildren<Collider>()) PhysicsWorld::UpdateSolidOf(*collider);
    SetVelocity(velocity_);
}

void Body::OnDisabled() {
    MoveTo(nullptr);
    velocity_ = {};
}

void Body::OnSceneChanged() {
    if (!solid_ || solid_->world == &GetScene().Physics()) return;
    Vector2 velocity = Velocity();
    MoveTo(&GetScene().Physics().Add(*this));
    SetVelocity(velocity);
}

void Body::MoveTo(Solid* solid) {
    Solid* left = std::exchange(solid_, solid);
    if (!left) return;
    auto colliders = left->colliders;
    for (Collider* collider : colliders) PhysicsWorld::UpdateSolidOf(*collider);
    left->world->Remove(*left);
}

}  // namespace engine
