#include "engine/physics/PhysicsWorld.h"

#include <box2d/box2d.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Object.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

constexpr int VELOCITY_ROUNDS = 8, POSITION_ROUNDS = 3;

Collider& ColliderOf(const b2Fixture* fixture) {
    return *reinterpret_cast<Collider*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
}

int LayerOf(const b2Fixture* fixture) { return ColliderOf(fixture).GetObject().LayerNumber(); }

bool IsDynamic(const b2Fixture* fixture) { return fixture->GetBody()->GetType() == b2_dynamicBody; }

/// Is there another solid collider at this point, which this ball meets too?
bool IsFilled(b2World& world, b2Vec2 point, const b2Fixture* polygon, const b2Fixture* ball) {
    struct Query : b2QueryCallback {
        b2Vec2 point;
        const b2Fixture *polygon, *ball;
        bool isFilled = false;
        bool ReportFixture(b2Fixture* fixture) override {
            isFilled = fixture != polygon && fixture != ball && !fixture->IsSensor() && !IsDynamic(fixture) &&
                       LayersMeet(LayerOf(fixture), LayerOf(ball)) && fixture->TestPoint(point);
            return !isFilled;
        }
    } query;
    query.point = point;
    query.polygon = polygon;
    query.ball = ball;
    b2AABB box{point, point};
    world.QueryAABB(&query, box);
    return query.isFilled;
}

/// Where two colliders stand flush, the corner between them is hidden behind a flat face, yet the library lets it push. True
/// for a contact with such a corner: its normal belongs to no side, and just past the corner another collider goes on.
bool IsHiddenCorner(b2World& world, b2Contact& contact) {
    const b2Fixture *polygon = contact.GetFixtureA(), *ball = contact.GetFixtureB();
    const b2Manifold& manifold = *contact.GetManifold();
    if (manifold.type != b2Manifold::e_faceA || polygon->GetType() != b2Shape::e_polygon || ball->GetType() != b2Shape::e_circle)
        return false;
    const auto& shape = static_cast<const b2PolygonShape&>(*polygon->GetShape());
    for (int i = 0; i < shape.m_count; ++i)
        if (b2Dot(shape.m_normals[i], manifold.localNormal) > 0.9999f) return false;

    constexpr float PAST = 0.02f;
    for (int i = 0; i < shape.m_count; ++i) {
        if (!(shape.m_vertices[i] == manifold.localPoint)) continue;
        // Sides run counter-clockwise: one ends at this corner, the next begins there.
        b2Vec2 corner = shape.m_vertices[i];
        b2Vec2 endingNormal = shape.m_normals[(i + shape.m_count - 1) % shape.m_count], beginningNormal = shape.m_normals[i];
        b2Vec2 onwards(-endingNormal.y, endingNormal.x), backwards(beginningNormal.y, -beginningNormal.x);
        for (b2Vec2 past : {PAST * onwards - PAST * endingNormal, PAST * backwards - PAST * beginningNormal})
            if (IsFilled(world, polygon->GetBody()->GetWorldPoint(corner + past), polygon, ball)) return true;
    }
    return false;
}

}  // namespace

/// Hears the library during a step; nothing of the game runs meanwhile.
class PhysicsWorld::Listener : public b2ContactListener, public b2ContactFilter {
public:
    explicit Listener(PhysicsWorld& world) : world_(world) {}

    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override { return LayersMeet(LayerOf(a), LayerOf(b)); }

    void BeginContact(b2Contact* contact) override {
        Collider &a = ColliderOf(contact->GetFixtureA()), &b = ColliderOf(contact->GetFixtureB());
        bool isSolid = !contact->GetFixtureA()->IsSensor() && !contact->GetFixtureB()->IsSensor();
        Meeting meeting{&a, &b, a.InstanceId(), b.InstanceId(), isSolid, {}};
        if (isSolid) {
            b2WorldManifold manifold;
            contact->GetWorldManifold(&manifold);
            for (int i = 0; i < contact->GetManifold()->pointCount; ++i)
                meeting.points.push_back({manifold.points[i].x, manifold.points[i].y});
        }
        world_.meetings_.push_back(std::move(meeting));
    }

    void PreSolve(b2Contact* contact, const b2Manifold*) override {
        if (IsHiddenCorner(*world_.world_, *contact)) contact->SetEnabled(false);
    }

private:
    PhysicsWorld& world_;
};

PhysicsWorld::PhysicsWorld() : listener_(std::make_unique<Listener>(*this)), world_(std::make_unique<b2World>(b2Vec2(0, -9.81f))) {
    world_->SetContactListener(listener_.get());
    world_->SetContactFilter(listener_.get());
}

PhysicsWorld::~PhysicsWorld() {
    for (const auto& solid : solids_) {
        if (solid->body) solid->body->solid_ = nullptr;
        for (Collider* collider : solid->colliders) collider->solid_ = nullptr, collider->fixture_ = nullptr;
    }
}

// --- Bodies and colliders ------------------------------------------------------------------------------------------

Solid& PhysicsWorld::SolidOf(Body& body) {
    if (body.solid_) return *body.solid_;
    auto solid = std::make_unique<Solid>();
    solid->world = this;
    solid->object = &body.GetObject();
    solid->body = &body;
    body.solid_ = solid.get();
    solids_.push_back(std::move(solid));
    Solid& made = *solids_.back();
    b2BodyDef definition;
    definition.allowSleep = false;
    made.handle = world_->CreateBody(&definition);
    TakeWrites(made);
    made.before = made.position.XY();
    return made;
}

Solid& PhysicsWorld::SolidOf(Collider& collider) {
    for (Object* object = &collider.GetObject(); object; object = object->Parent())
        for (Body* body : object->GetAll<Body>())
            if (body->IsActiveAndEnabled()) return SolidOf(*body);
    // No body: one static solid for each object, shared by its colliders.
    for (Collider* other : collider.GetObject().GetAll<Collider>())
        if (other->solid_ && !other->solid_->body && other->solid_->world == this) return *other->solid_;
    auto solid = std::make_unique<Solid>();
    solid->world = this;
    solid->object = &collider.GetObject();
    b2BodyDef definition;
    solid->handle = world_->CreateBody(&definition);
    solids_.push_back(std::move(solid));
    TakeWrites(*solids_.back());
    return *solids_.back();
}

void PhysicsWorld::Attach(Collider& collider) {
    if (collider.solid_) return;
    Solid& solid = SolidOf(collider);
    collider.solid_ = &solid;
    solid.colliders.push_back(&collider);
    TakeWrites(collider);
}

void PhysicsWorld::Detach(Collider& collider) {
    Solid& solid = *collider.solid_;
    if (collider.fixture_) solid.handle->DestroyFixture(collider.fixture_);
    collider.fixture_ = nullptr;
    collider.solid_ = nullptr;
    collider.isMoved_ = false;
    std::erase(solid.colliders, &collider);
    std::erase(moved_, &collider);
    std::erase_if(resting_, [&](const auto& pair) { return pair.first == &collider || pair.second == &collider; });
    if (!solid.body && solid.colliders.empty()) Remove(solid);
}

void PhysicsWorld::Remove(Solid& solid) {
    while (!solid.colliders.empty()) {
        Collider& collider = *solid.colliders.back();
        bool isLast = solid.colliders.size() == 1 && !solid.body;
        Detach(collider);
        if (isLast) return;  // the solid went with it
    }
    if (solid.body) solid.body->solid_ = nullptr;
    world_->DestroyBody(solid.handle);
    std::erase_if(solids_, [&](const auto& held) { return held.get() == &solid; });
}

// --- What game code wrote ------------------------------------------------------------------------------------------

void PhysicsWorld::TakeWrites(Solid& solid) {
    if (const Body* body = solid.body) {
        b2BodyType type = body->kind == BodyKind::Dynamic      ? b2_dynamicBody
                          : body->kind == BodyKind::MovedByCode ? b2_kinematicBody
                                                                : b2_staticBody;
        if (solid.handle->GetType() != type) solid.handle->SetType(type);
        if (solid.handle->IsFixedRotation() != body->isRotationLocked) solid.handle->SetFixedRotation(body->isRotationLocked);
        solid.handle->SetGravityScale(body->gravityFactor);
        solid.handle->SetLinearDamping(body->damping);
        if (type == b2_dynamicBody && solid.handle->GetMass() != body->mass) {
            b2MassData mass{body->mass, {0, 0}, body->isRotationLocked ? 0 : body->mass / 2};
            solid.handle->SetMassData(&mass);
        }
    }

    Transform& transform = solid.object->GetTransform();
    if (transform.Version() != solid.seenVersion) {
        solid.seenVersion = transform.Version();
        Vector3 position = transform.Position();
        float angle = transform.Angle();
        // Only what was written changes: turning an object must not put its body back to an old place.
        bool isMoved = !(position.XY() == solid.position.XY()), isTurned = angle != solid.angle;
        if (isMoved || isTurned) {
            b2Vec2 place = isMoved ? b2Vec2(position.x, position.y) : solid.handle->GetPosition();
            solid.handle->SetTransform(place, isTurned ? angle * DEGREES_TO_RADIANS : solid.handle->GetAngle());
            if (isMoved) solid.before = position.XY();
            for (Collider* collider : solid.colliders) {
                if (!collider->isMoved_) moved_.push_back(collider);
                collider->isMoved_ = true;
            }
        }
        solid.position = position;
        solid.angle = angle;
    }
    for (size_t i = 0; i < solid.colliders.size(); ++i) TakeWrites(*solid.colliders[i]);
}

void PhysicsWorld::TakeWrites(Collider& collider) {
    Solid& solid = *collider.solid_;
    const Transform& transform = collider.GetTransform();
    b2Fixture* fixture = collider.fixture_;
    if (fixture) {
        if (fixture->IsSensor() != collider.isTrigger) fixture->SetSensor(collider.isTrigger);
        if (fixture->GetRestitution() != collider.restitution) fixture->SetRestitution(collider.restitution);
        if (transform.Version() == collider.seenVersion_ && collider.IsOutlineUnchanged()) return;
    }
    collider.seenVersion_ = transform.Version();
    collider.own_ = collider.MakeOutline();

    // The body's own frame has its place and turn, but no scale.
    Collider::Outline placed = collider.own_;
    b2Vec2 origin = solid.handle->GetPosition();
    for (Vector2& corner : placed.corners) {
        Vector2 inWorld = transform.ToWorld(corner).XY() - Vector2{origin.x, origin.y};
        corner = Rotated(inWorld, -solid.handle->GetAngle() * RADIANS_TO_DEGREES);
    }
    Vector3 scale = transform.Scale();
    placed.radius *= std::max(std::abs(scale.x), std::abs(scale.y));
    auto isSame = [](const Collider::Outline& a, const Collider::Outline& b) {
        if (a.corners.size() != b.corners.size() || std::abs(a.radius - b.radius) > 1e-5f) return false;
        for (size_t i = 0; i < a.corners.size(); ++i)
            if ((a.corners[i] - b.corners[i]).SquaredLength() > 1e-9f) return false;
        return true;
    };
    if (fixture && isSame(placed, collider.placed_)) return;
    collider.placed_ = placed;
    if (fixture) solid.handle->DestroyFixture(fixture);

    b2FixtureDef definition;
    b2CircleShape circle;
    b2PolygonShape polygon;
    if (placed.radius > 0) {
        circle.m_p = {placed.corners[0].x, placed.corners[0].y};
        circle.m_radius = placed.radius;
        definition.shape = &circle;
    } else {
        b2Vec2 corners[b2_maxPolygonVertices];
        int count = static_cast<int>(std::min<size_t>(placed.corners.size(), b2_maxPolygonVertices));
        for (int i = 0; i < count; ++i) corners[i] = {placed.corners[static_cast<size_t>(i)].x, placed.corners[static_cast<size_t>(i)].y};
        // Scaled to nothing there is still a point, so that the collider comes back with its size.
        Vector2 first = placed.corners.empty() ? Vector2() : placed.corners[0];
        float area = 0;
        for (int i = 1; i + 1 < count; ++i) area += std::abs(b2Cross(corners[i] - corners[0], corners[i + 1] - corners[0]));
        if (area > 1e-4f) polygon.Set(corners, count);
        else polygon.SetAsBox(0.005f, 0.005f, {first.x, first.y}, 0);
        definition.shape = &polygon;
    }
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
    definition.density = 1;
    definition.friction = 0;
    definition.restitution = collider.restitution;
    definition.restitutionThreshold = 0;  // slow balls rebound too
    definition.isSensor = collider.isTrigger;
    collider.fixture_ = solid.handle->CreateFixture(&definition);
    if (!collider.isMoved_) moved_.push_back(&collider);
    collider.isMoved_ = true;
}

// --- The step ------------------------------------------------------------------------------------------------------

void PhysicsWorld::Step() {
    for (size_t i = 0; i < solids_.size(); ++i) TakeWrites(*solids_[i]);
    world_->Step(Time::FIXED_STEP, VELOCITY_ROUNDS, POSITION_ROUNDS);
    for (const auto& solid : solids_)
        if (solid->handle->GetType() != b2_staticBody && solid->handle->IsAwake()) WriteBack(*solid);
    MeetResting();
    Deliver();
}

void PhysicsWorld::WriteBack(Solid& solid) {
    b2Vec2 place = solid.handle->GetPosition();
    solid.before = solid.position.XY();
    bool isMoved = place.x != solid.position.x || place.y != solid.position.y;
    bool isTurned = !solid.body->isRotationLocked;
    if (!isMoved && !isTurned) return;
    Transform& transform = solid.object->GetTransform();
    if (isMoved) transform.SetPosition({place.x, place.y, solid.position.z});
    if (isTurned) transform.SetAngle(solid.handle->GetAngle() * RADIANS_TO_DEGREES);
    solid.position = transform.Position();
    if (isTurned) solid.angle = transform.Angle();
    solid.seenVersion = transform.Version();
    for (Collider* collider : solid.colliders) {
        collider->seenVersion_ = collider->GetTransform().Version();
        if (solid.body->kind == BodyKind::Dynamic || collider->isMoved_) continue;
        collider->isMoved_ = true;
        moved_.push_back(collider);
    }
}

bool PhysicsWorld::Overlap(const Collider& a, const Collider& b) const {
    return b2TestOverlap(a.fixture_->GetShape(), 0, b.fixture_->GetShape(), 0, a.solid_->handle->GetTransform(),
                         b.solid_->handle->GetTransform());
}

/// The library never tests two bodies of which neither is dynamic. Triggers among them are tested here, as far as something
/// moved, appeared or was switched.
void PhysicsWorld::MeetResting() {
    std::erase_if(resting_, [&](const auto& pair) {
        return (pair.first->isMoved_ || pair.second->isMoved_) && !Overlap(*pair.first, *pair.second);
    });

    struct Query : b2QueryCallback {
        std::vector<Collider*> found;
        bool ReportFixture(b2Fixture* fixture) override {
            if (!IsDynamic(fixture)) found.push_back(&ColliderOf(fixture));
            return true;
        }
    } query;
    for (Collider* collider : moved_) {
        if (IsDynamic(collider->fixture_)) continue;
        query.found.clear();
        b2AABB box;
        collider->fixture_->GetShape()->ComputeAABB(&box, collider->solid_->handle->GetTransform(), 0);
        world_->QueryAABB(&query, box);
        std::sort(query.found.begin(), query.found.end(), [](const Collider* a, const Collider* b) { return a->InstanceId() < b->InstanceId(); });
        for (Collider* other : query.found) {
            if (other->solid_ == collider->solid_ || !(collider->isTrigger || other->isTrigger)) continue;
            if (!LayersMeet(collider->GetObject().LayerNumber(), other->GetObject().LayerNumber()) || !Overlap(*collider, *other)) continue;
            auto isThisPair = [&](const auto& pair) {
                return (pair.first == collider && pair.second == other) || (pair.first == other && pair.second == collider);
            };
            if (std::any_of(resting_.begin(), resting_.end(), isThisPair)) continue;
            resting_.emplace_back(collider, other);
            meetings_.push_back({collider, other, collider->InstanceId(), other->InstanceId(), false, {}});
        }
    }
    for (Collider* collider : moved_) collider->isMoved_ = false;
    moved_.clear();
}

// --- Contacts ------------------------------------------------------------------------------------------------------

void PhysicsWorld::Deliver() {
    auto meetings = std::move(meetings_);
    meetings_.clear();
    for (const Meeting& meeting : meetings) {
        // What died or was switched off meanwhile gets no contact and causes none. Memory is freed after the frame only.
        auto takesPart = [](const Collider* collider) { return collider->solid_ != nullptr; };
        if (!takesPart(meeting.a) || !takesPart(meeting.b)) continue;
        bool isBFirst = IsDynamic(meeting.b->fixture_) && !IsDynamic(meeting.a->fixture_);
        Collider &first = isBFirst ? *meeting.b : *meeting.a, &second = isBFirst ? *meeting.a : *meeting.b;
        Tell(first, second, meeting);
        if (takesPart(&first) && takesPart(&second)) Tell(second, first, meeting);
    }
}

void PhysicsWorld::Tell(Collider& own, Collider& other, const Meeting& meeting) {
    Contact contact{own, other, other.GetObject(), meeting.points};
    auto tell = [&](Object& object) {
        auto components = object.Components();
        for (Component* component : components) {
            if (!component->IsActiveAndEnabled()) continue;
            Guarded(component, "a contact", [&] {
                if (meeting.isSolid) component->OnSolidContact(contact);
                else component->OnTriggerContact(contact);
            });
        }
    };
    Object* holder = own.solid_->object;
    tell(own.GetObject());
    if (holder != &own.GetObject()) tell(*holder);
}

// --- Drawing -------------------------------------------------------------------------------------------------------

void PhysicsWorld::ShowBetweenSteps(float share) {
    for (const auto& solid : solids_) {
        if (!solid->body || !solid->body->isSmooth) continue;
        Transform& transform = solid->object->GetTransform();
        if (transform.Version() != solid->seenVersion) continue;  // written since the last step: shown where it was put
        solid->isShownBetween = true;
        transform.SetPosition(Vector3(Lerp(solid->before, solid->position.XY(), share), solid->position.z));
    }
}

void PhysicsWorld::ShowTruePlaces() {
    for (const auto& solid : solids_) {
        if (!solid->isShownBetween) continue;
        solid->isShownBetween = false;
        Transform& transform = solid->object->GetTransform();
        transform.SetPosition(solid->position);
        solid->position = transform.Position();
        solid->seenVersion = transform.Version();
        for (Collider* collider : solid->colliders) collider->seenVersion_ = collider->GetTransform().Version();
    }
}

}  // namespace engine
