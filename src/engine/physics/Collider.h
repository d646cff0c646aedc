// Shapes that touch each other. A collider belongs to the nearest body at or above its object, and follows the object's world
// scale. Fields may be written at any time; they count from the next step.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class b2Fixture;
class b2Shape;

namespace engine {

class PhysicsWorld;
struct Solid;

class Collider : public Component {
public:
    Vector2 offset;
    bool isTrigger = false;  ///< reports contacts and turns nothing away
    float restitution = 0;   ///< of two colliders the larger one counts

    /// Around its axis-aligned bounds, as they are now.
    Rect Bounds();
    /// Closest point of the bounds; a point inside gives itself.
    Vector2 ClosestPoint(Vector2 point);
    bool Contains(Vector2 point);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnSceneChanged() override;
    void OnLayerChanged() override;

    FIELDS(offset, isTrigger, restitution)

protected:
    /// The outline in the object's own space: corners of a polygon (at most 8), or a centre and a radius.
    struct Outline {
        std::vector<Vector2> corners;
        float radius = 0;
        bool operator==(const Outline&) const = default;
    };
    virtual Outline MakeOutline() const = 0;
    /// Whether the fields still say what `own_` holds; asked in every step, so it makes nothing.
    virtual bool IsOutlineUnchanged() const = 0;
    Outline own_;  ///< as `MakeOutline` gave it last

private:
    friend class PhysicsWorld;
    friend class Body;
    void Reattach();

    Solid* solid_ = nullptr;
    b2Fixture* fixture_ = nullptr;
    Outline placed_;  ///< relative to the body, as the fixture has it
    uint32_t seenVersion_ = 0;
    bool isMoved_ = false;
};

class BoxCollider final : public Collider {
public:
    Vector2 size{1, 1};
    FIELDS_AND(Collider, size)

private:
    Outline MakeOutline() const override;
    bool IsOutlineUnchanged() const override;
};

class CircleCollider final : public Collider {
public:
    float radius = 0.5f;
    FIELDS_AND(Collider, radius)

private:
    Outline MakeOutline() const override;
    bool IsOutlineUnchanged() const override;
};

class PolygonCollider final : public Collider {
public:
    std::vector<Vector2> points;  ///< 3 to 8, convex
    FIELDS_AND(Collider, points)

private:
    Outline MakeOutline() const override;
    bool IsOutlineUnchanged() const override;
};

}  // namespace engine
