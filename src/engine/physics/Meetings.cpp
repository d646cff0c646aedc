#include "engine/physics/Meetings.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/physics/CollisionMatrix.h"
#include "engine/physics/Contact.h"
#include "engine/physics/HiddenCorner.h"
#include "engine/physics/Solid.h"

namespace engine {

namespace {

bool Overlap(const b2Fixture& a, const b2Fixture& b) {
    return b2TestOverlap(a.GetShape(), 0, b.GetShape(), 0, a.GetBody()->GetTransform(), b.GetBody()->GetTransform());
}

bool IsAnyTrigger(const b2Fixture& a, const b2Fixture& b) { return a.IsSensor() || b.IsSensor(); }

/// Returns whether the moving fixture touches the other one on its way from `start` to its current place.
bool MeetsOnTheWay(const b2Fixture& moving, b2Vec2 start, const b2Fixture& other) {
    b2ShapeCastInput input;
    input.proxyA.Set(other.GetShape(), 0);
    input.proxyB.Set(moving.GetShape(), 0);
    input.transformA = other.GetBody()->GetTransform();
    input.transformB = {start, moving.GetBody()->GetTransform().q};
    input.translationB = moving.GetBody()->GetPosition() - start;
    b2ShapeCastOutput output;
    return b2ShapeCast(&output, &input);
}

}  // namespace

void Meetings::NoteMoved(Collider& collider) {
    if (!collider.isMoved_) moved_.push_back(&collider);
    collider.isMoved_ = true;
}

void Meetings::Forget(Collider& collider) {
    if (collider.isMoved_) std::erase(moved_, &collider);
    collider.isMoved_ = false;
    std::erase_if(resting_, [&](const auto& pair) { return pair.first == &collider || pair.second == &collider; });
}

// --- During the step: no game code runs ----------------------------------------------------------------------------

bool Meetings::ShouldCollide(b2Fixture* a, b2Fixture* b) { return LayersMeet(LayerOf(*a), LayerOf(*b)); }

void Meetings::BeginContact(b2Contact* contact) {
    const b2Fixture &a = *contact->GetFixtureA(), &b = *contact->GetFixtureB();
    Meeting& meeting = Add(ColliderOf(a), ColliderOf(b), !IsAnyTrigger(a, b));
    if (!meeting.isSolid) return;
    b2WorldManifold manifold;
    contact->GetWorldManifold(&manifold);
    for (int i = 0; i < contact->GetManifold()->pointCount; ++i) meeting.points.push_back({manifold.points[i].x, manifold.points[i].y});
}

void Meetings::PreSolve(b2Contact* contact, const b2Manifold*) {
    contact->ResetRestitution();  // that of the colliders may have been written since they came near each other
    if (IsHiddenCorner(*contact)) contact->SetEnabled(false);
}

// --- After the step ------------------------------------------------------------------------------------------------

void Meetings::FindPassed(const Solid& solid) {
    // The library has a contact for everything near the way, whether or not it touches.
    for (const b2ContactEdge* edge = solid.handle->GetContactList(); edge; edge = edge->next) {
        const b2Fixture *own = edge->contact->GetFixtureA(), *other = edge->contact->GetFixtureB();
        if (own->GetBody() != solid.handle) std::swap(own, other);
        if (!IsAnyTrigger(*own, *other) || IsDynamic(*other)) continue;
        // A trigger that the body touched before is known already; one that it overlaps after this step is reported in the next one.
        if (edge->contact->IsTouching() || Overlap(*own, *other)) continue;
        if (MeetsOnTheWay(*own, {solid.before.x, solid.before.y}, *other)) Add(ColliderOf(*own), ColliderOf(*other), false);
    }
}

void Meetings::FindResting(const b2World& world) {
    std::erase_if(resting_, [&](const auto& pair) {
        const b2Fixture &a = *pair.first->fixture_, &b = *pair.second->fixture_;
        return (pair.first->isMoved_ || pair.second->isMoved_) && !(IsAnyTrigger(a, b) && Overlap(a, b));
    });

    struct Query : b2QueryCallback {
        std::vector<Collider*> found;
        bool ReportFixture(b2Fixture* fixture) override {
            if (!IsDynamic(*fixture)) found.push_back(&ColliderOf(*fixture));
            return true;
        }
    } query;
    for (Collider* collider : moved_) {
        const b2Fixture& fixture = *collider->fixture_;
        if (IsDynamic(fixture)) continue;
        query.found.clear();
        b2AABB box;
        fixture.GetShape()->ComputeAABB(&box, fixture.GetBody()->GetTransform(), 0);
        world.QueryAABB(&query, box);
        std::sort(query.found.begin(), query.found.end(), [](const Collider* a, const Collider* b) { return a->InstanceId() < b->InstanceId(); });
        for (Collider* other : query.found) {
            const b2Fixture& found = *other->fixture_;
            if (other->solid_ == collider->solid_ || !IsAnyTrigger(fixture, found)) continue;
            if (!ShouldCollide(collider->fixture_, other->fixture_) || !Overlap(fixture, found)) continue;
            auto isThisPair = [&](const auto& pair) {
                return (pair.first == collider && pair.second == other) || (pair.first == other && pair.second == collider);
            };
            if (std::any_of(resting_.begin(), resting_.end(), isThisPair)) continue;
            resting_.emplace_back(collider, other);
            Add(*collider, *other, false);
        }
    }
    for (Collider* collider : moved_) collider->isMoved_ = false;
    moved_.clear();
}

// --- Reporting -----------------------------------------------------------------------------------------------------

Meetings::Meeting& Meetings::Add(Collider& a, Collider& b, bool isSolid) {
    return meetings_.emplace_back(Meeting{&a, &b, a.activation_, b.activation_, isSolid, {}});
}

bool Meetings::Meeting::IsOver() const {
    // Both pointers are still valid: the memory of destroyed components is freed only after the frame.
    return !a->solid_ || !b->solid_ || a->activation_ != activationA || b->activation_ != activationB;
}

void Meetings::Deliver() {
    auto meetings = std::exchange(meetings_, {});
    for (const Meeting& meeting : meetings) {
        if (meeting.IsOver()) continue;
        bool isBFirst = IsDynamic(*meeting.b->fixture_) && !IsDynamic(*meeting.a->fixture_);
        Collider &first = isBFirst ? *meeting.b : *meeting.a, &second = isBFirst ? *meeting.a : *meeting.b;
        Tell(first, second, meeting);
        Tell(second, first, meeting);
    }
}

void Meetings::Tell(Collider& own, Collider& other, const Meeting& meeting) {
    if (meeting.IsOver()) return;
    Contact contact{own, other, other.GetObject(), meeting.points};
    auto tell = [&](Object& object) {
        auto components = object.Components();
        for (Component* component : components) {
            if (meeting.IsOver()) return;
            if (!component->IsActiveAndEnabled()) continue;
            Guarded(component, "a contact", [&] {
                if (meeting.isSolid) component->OnSolidContact(contact);
                else component->OnTriggerContact(contact);
            });
        }
    };
    Object& holder = *own.solid_->object;
    tell(own.GetObject());
    if (&holder != &own.GetObject()) tell(holder);
}

}  // namespace engine
