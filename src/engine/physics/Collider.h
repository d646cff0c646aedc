// Shapes that can touch each other. A collider moves with the nearest `Body` on its object or an ancestor. Without a `Body` it's static. A scaled
// object scales its colliders, too. Fields may be written at any time, and take effect in the next physics step.
//
// Boxes and polygons count as touching each other when their edges are less than 0.02 units apart. If an area must not touch its neighbours, make it
// that much smaller.
#pragma once

#include <array>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class b2Fixture;

namespace engine {

struct Solid;

class Collider : public Component {
public:
    Vector2 offset;
    bool isTrigger = false;  ///< true: contacts are reported, but nothing bounces off this collider
    float restitution = 0;  ///< how much speed is kept in a bounce, from 0 (none) to 1 (all); of the two colliders, the higher value counts
    /// Factors for the width and height of the shape. Making a collider smaller for a while frees a ball that is stuck against it.
    Vector2 share{1, 1};

    /// Returns the collider's bounding rectangle in the world. If the collider is inactive, the rectangle is empty and lies at the object's
    /// position.
    Rect Bounds();
    /// Returns the point of the collider's bounding rectangle that is closest to `point`; if `point` lies inside, `point` itself.
    Vector2 ClosestPoint(Vector2 point);
    bool Contains(Vector2 point);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnSceneChanged() override;
    void OnLayerChanged() override;

    FIELDS(offset, isTrigger, restitution, share)

protected:
    /// A collider's shape: the corners of a convex polygon, or the centre of a circle and its radius.
    struct Outline {
        static constexpr size_t MOST_CORNERS = 8;
        std::array<Vector2, MOST_CORNERS> corners;
        size_t count = 0;
        float radius = 0;
        bool IsCircle() const { return count == 1; }
        bool operator==(const Outline&) const = default;
    };
    /// Returns the collider's shape in the object's local space, not yet multiplied by the factors for its width and height (`share`). Must be fast,
    /// since it's called in each physics step.
    virtual Outline MakeOutline() const = 0;
    /// Returns the collider's shape in the object's local space, scaled by the factors in `share`. Its `offset` is scaled, too.
    Outline MakeScaledOutline() const;

private:
    friend class PhysicsWorld;
    friend class Meetings;

    bool isOn_ = false;  ///< true from `OnEnabled` until `OnDisabled`
    /// How many times this collider was enabled. If the number changes between a contact and its report, the collider was disabled in between, for
    /// example because its object went back to a pool. The contact is then not reported.
    uint32_t activation_ = 0;
    Solid* solid_ = nullptr;
    b2Fixture* fixture_ = nullptr;
    Outline own_;  ///< the last result of `MakeScaledOutline`, to notice changes
    Outline placed_;  ///< the shape as the physics library has it, in the space of the body that the collider belongs to
    uint32_t seenVersion_ = 0;
    bool isMoved_ = false;  ///< whether the collider is marked as moved or changed (`Meetings::NoteMoved`)
};

class BoxCollider final : public Collider {
public:
    Vector2 size{1, 1};
    FIELDS_AND(Collider, size)

private:
    Outline MakeOutline() const override;
};

class CircleCollider final : public Collider {
public:
    float radius = 0.5f;
    FIELDS_AND(Collider, radius)

private:
    Outline MakeOutline() const override;
};

class PolygonCollider final : public Collider {
public:
    std::vector<Vector2> points;  ///< 3 to 8 corners in local space; the collider's shape is their convex hull
    void OnEnabled() override;
    FIELDS_AND(Collider, points)

private:
    Outline MakeOutline() const override;
};

}  // namespace engine
