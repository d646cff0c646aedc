#include "engine/physics/PhysicsWorld.h"

#include <algorithm>
#include <span>

#include "engine/physics/Body.h"
#include "engine/physics/Meetings.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr int VELOCITY_ROUNDS = 8, POSITION_ROUNDS = 3;
constexpr float SMALLEST = 0.005f;  // half the size of the smallest shape, in units

b2Vec2 ToLibrary(Vector2 v) { return {v.x, v.y}; }

/// Converts a point from a collider's local space to that of its solid, which has the object's position and rotation, but no scale. The position
/// isn't used for this, so that shapes are exactly the same wherever their object stands.
Vector2 IntoBody(Vector3 point, const Transform& from, const Solid& solid) {
    const Transform& body = solid.object->GetTransform();
    for (const Transform* at = &from; at != &body; at = &at->GetObject().Parent()->GetTransform())
        point = Matrix4::Compose(at->LocalPosition(), at->LocalRotation(), at->LocalScale()).Point(point);
    const auto& m = body.LocalToWorld().m;
    Vector2 turned(m[0] * point.x + m[4] * point.y, m[1] * point.x + m[5] * point.y);
    return Rotated(turned, -solid.handle->GetAngle() * RADIANS_TO_DEGREES);
}

// A collider that is scaled to 0 keeps a tiny shape, and so its fixture: it gets its size back when it's scaled up again.

b2CircleShape CircleOf(Vector2 centre, float radius) {
    b2CircleShape circle;
    circle.m_p = ToLibrary(centre);
    circle.m_radius = std::max(radius, SMALLEST);
    return circle;
}

b2PolygonShape PolygonOf(std::span<const Vector2> outline) {
    b2Vec2 corners[b2_maxPolygonVertices], sum(0, 0);
    float twiceArea = 0, length = 0;
    for (size_t i = 0; i < outline.size(); ++i) {
        corners[i] = ToLibrary(outline[i]);
        sum += corners[i];
        length = std::max(length, b2Distance(corners[i], corners[0]));
        if (i > 0) twiceArea += std::abs(b2Cross(corners[i - 1] - corners[0], corners[i] - corners[0]));
    }
    b2PolygonShape polygon;
    bool isThick = twiceArea > 4 * SMALLEST * length;
    if (isThick) polygon.Set(corners, static_cast<int>(outline.size()));
    else polygon.SetAsBox(SMALLEST, SMALLEST, 1.0f / static_cast<float>(outline.size()) * sum, 0);
    return polygon;
}

}  // namespace

PhysicsWorld::PhysicsWorld() : meetings_(std::make_unique<Meetings>()), world_(std::make_unique<b2World>(b2Vec2(0, -9.81f))) {
    world_->SetContactListener(meetings_.get());
    world_->SetContactFilter(meetings_.get());
}

PhysicsWorld::~PhysicsWorld() = default;

// --- Bodies and colliders in this world ----------------------------------------------------------------------------

Solid& PhysicsWorld::AddSolid(Object& object, Body* body) {
    solids_.push_back(std::make_unique<Solid>(Solid{this, &object, body}));
    Solid& solid = *solids_.back();
    b2BodyDef definition;
    definition.allowSleep = false;
    solid.handle = world_->CreateBody(&definition);
    TakeWrites(solid);
    return solid;
}

Solid& PhysicsWorld::Add(Body& body) { return AddSolid(body.GetObject(), &body); }

Solid& PhysicsWorld::StaticSolidOf(Object& object) {
    for (Collider* collider : object.GetAll<Collider>())
        if (Solid* solid = collider->solid_; solid && !solid->body && solid->world == this) return *solid;
    return AddSolid(object, nullptr);
}

void PhysicsWorld::Remove(Solid& solid) {
    world_->DestroyBody(solid.handle);
    std::erase_if(solids_, [&](const auto& held) { return held.get() == &solid; });
}

void PhysicsWorld::UpdateSolidOf(Collider& collider) {
    Solid* right = nullptr;
    if (collider.isOn_ && collider.IsActiveAndEnabled()) {
        for (Object* object = &collider.GetObject(); object && !right; object = object->Parent())
            if (const Body* body = object->Get<Body>()) right = body->solid_;
        if (!right) right = &collider.GetScene().Physics().StaticSolidOf(collider.GetObject());
    }
    if (right == collider.solid_) return;
    if (collider.solid_) collider.solid_->world->Detach(collider);
    if (right) right->world->Attach(collider, *right);
}

void PhysicsWorld::Attach(Collider& collider, Solid& solid) {
    collider.solid_ = &solid;
    solid.colliders.push_back(&collider);
    TakeWrites(collider);
}

void PhysicsWorld::Detach(Collider& collider) {
    Solid& solid = *collider.solid_;
    meetings_->Forget(collider);
    solid.handle->DestroyFixture(collider.fixture_);
    collider.fixture_ = nullptr;
    collider.solid_ = nullptr;
    std::erase(solid.colliders, &collider);
    if (!solid.body && solid.colliders.empty()) Remove(solid);
}

// --- Passing on what game code has written -------------------------------------------------------------------------

void PhysicsWorld::TakeWrites(Solid& solid) {
    if (solid.body) TakeKind(solid);
    TakePlace(solid);
    for (Collider* collider : solid.colliders) TakeWrites(*collider);
}

void PhysicsWorld::TakeKind(Solid& solid) {
    const Body& body = *solid.body;
    b2BodyType type = body.kind == BodyKind::Dynamic ? b2_dynamicBody : body.kind == BodyKind::MovedByCode ? b2_kinematicBody : b2_staticBody;
    if (solid.handle->GetType() != type) solid.handle->SetType(type);
    if (solid.handle->IsFixedRotation() != body.isRotationLocked) solid.handle->SetFixedRotation(body.isRotationLocked);
    solid.handle->SetGravityScale(body.gravityFactor);
    solid.handle->SetLinearDamping(body.damping);
    if (type == b2_dynamicBody && solid.handle->GetMass() != body.mass) {
        b2MassData mass{body.mass, {0, 0}, body.isRotationLocked ? 0 : body.mass / 2};
        solid.handle->SetMassData(&mass);
    }
}

void PhysicsWorld::TakePlace(Solid& solid) {
    const Transform& transform = solid.object->GetTransform();
    if (transform.Version() == solid.seenVersion) return;
    solid.seenVersion = transform.Version();
    Vector3 position = transform.Position();
    float angle = transform.Angle();
    // Position and rotation are passed on separately: if code only turns an object, its body must not jump to the position that was read before.
    bool isMoved = !(position.XY() == solid.position.XY()), isTurned = angle != solid.angle;
    solid.position = position;
    solid.angle = angle;
    if (!isMoved && !isTurned) return;
    if (isMoved) solid.before = position.XY();
    solid.handle->SetTransform(isMoved ? ToLibrary(position.XY()) : solid.handle->GetPosition(),
                               isTurned ? angle * DEGREES_TO_RADIANS : solid.handle->GetAngle());
    for (Collider* collider : solid.colliders) meetings_->NoteMoved(*collider);
}

void PhysicsWorld::TakeWrites(Collider& collider) {
    const Solid& solid = *collider.solid_;
    const Transform& transform = collider.GetTransform();
    Collider::Outline own = collider.MakeScaledOutline();
    if (b2Fixture* fixture = collider.fixture_) {
        if (fixture->GetRestitution() != collider.restitution) fixture->SetRestitution(collider.restitution);
        if (fixture->IsSensor() != collider.isTrigger) {
            fixture->SetSensor(collider.isTrigger);
            meetings_->NoteMoved(collider);
        }
        if (transform.Version() == collider.seenVersion_ && own == collider.own_) return;
    }
    collider.seenVersion_ = transform.Version();
    collider.own_ = own;

    for (size_t i = 0; i < own.count; ++i) own.corners[i] = IntoBody(own.corners[i], transform, solid);
    Vector3 scale = transform.Scale();
    own.radius *= std::max(std::abs(scale.x), std::abs(scale.y));
    if (collider.fixture_ && own == collider.placed_) return;
    collider.placed_ = own;
    meetings_->NoteMoved(collider);
    if (own.IsCircle()) Shape(collider, CircleOf(own.corners[0], own.radius));
    else Shape(collider, PolygonOf({own.corners.data(), own.count}));
}

template <class S>
void PhysicsWorld::Shape(Collider& collider, const S& shape) {
    b2Body& body = *collider.solid_->handle;
    if (collider.fixture_) {
        // The shape is changed in place: a new fixture would lose its contacts, and a brick that pulses when it is hit would be hit again.
        *static_cast<S*>(collider.fixture_->GetShape()) = shape;
        body.SetTransform(body.GetPosition(), body.GetAngle());  // makes the new bounds known
        return;
    }
    b2FixtureDef definition;
    definition.shape = &shape;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
    definition.friction = 0;
    definition.restitution = collider.restitution;
    definition.restitutionThreshold = 0;  // slow balls rebound too
    definition.isSensor = collider.isTrigger;
    definition.filter.categoryBits = static_cast<uint16_t>(collider.GetObject().LayerNumber());
    collider.fixture_ = body.CreateFixture(&definition);
}

// --- The step ------------------------------------------------------------------------------------------------------

void PhysicsWorld::Step() {
    for (const auto& solid : solids_) TakeWrites(*solid);
    Move();
}

void PhysicsWorld::StepOn() {
    for (const auto& solid : solids_)
        if (solid->handle->GetType() != b2_staticBody) TakeWrites(*solid);
    Move();
}

void PhysicsWorld::Move() {
    world_->Step(Time::FIXED_STEP, VELOCITY_ROUNDS, POSITION_ROUNDS);
    for (const auto& solid : solids_)
        if (solid->handle->GetType() != b2_staticBody) WriteBack(*solid);
    meetings_->FindResting(*world_);
    meetings_->Deliver();
}

void PhysicsWorld::WriteBack(Solid& solid) {
    b2Vec2 place = solid.handle->GetPosition();
    solid.before = solid.position.XY();
    bool isMoved = !(place == ToLibrary(solid.before));
    bool canTurn = !solid.body->isRotationLocked;
    if (!isMoved && !canTurn) return;
    Transform& transform = solid.object->GetTransform();
    if (isMoved) transform.SetPosition({place.x, place.y, solid.position.z});
    if (canTurn) transform.SetAngle(solid.handle->GetAngle() * RADIANS_TO_DEGREES);
    solid.position = transform.Position();
    if (canTurn) solid.angle = transform.Angle();
    solid.seenVersion = transform.Version();
    for (Collider* collider : solid.colliders) collider->seenVersion_ = collider->GetTransform().Version();

    if (solid.body->kind == BodyKind::Dynamic) meetings_->FindPassed(solid);
    else
        for (Collider* collider : solid.colliders) meetings_->NoteMoved(*collider);
}

// --- Queries --------------------------------------------------------------------------------------------------------

WayHit PhysicsWorld::FirstOnWay(Vector2 from, Vector2 to) {
    struct Query : b2RayCastCallback {
        WayHit nearest;
        float ReportFixture(b2Fixture* fixture, const b2Vec2&, const b2Vec2& normal, float share) override {
            if (fixture->IsSensor()) return -1;  // ignores this fixture
            nearest = {&ColliderOf(*fixture), {normal.x, normal.y}};
            return share;  // shortens the line: only nearer fixtures are reported from here on
        }
    } query;
    if (IsNoDirection(to - from)) return {};
    for (const auto& solid : solids_) TakeWrites(*solid);
    world_->RayCast(&query, ToLibrary(from), ToLibrary(to));
    return query.nearest;
}

// --- Drawing -------------------------------------------------------------------------------------------------------

void PhysicsWorld::ShowBetweenSteps(float share) {
    for (const auto& solid : solids_) {
        if (!solid->body || !solid->body->isSmooth) continue;
        TakeWrites(*solid);  // an object that was put elsewhere since the step is shown there
        Transform& transform = solid->object->GetTransform();
        solid->isShownBetween = true;
        solid->truePlace = transform.LocalPosition();
        transform.SetPosition(Vector3(Lerp(solid->before, solid->position.XY(), share), solid->position.z));
    }
}

void PhysicsWorld::ShowTruePlaces() {
    for (const auto& solid : solids_) {
        if (!std::exchange(solid->isShownBetween, false)) continue;
        Transform& transform = solid->object->GetTransform();
        transform.SetLocalPosition(solid->truePlace);
        solid->seenVersion = transform.Version();
        for (Collider* collider : solid->colliders) collider->seenVersion_ = collider->GetTransform().Version();
    }
}

}  // namespace engine
