// Shapes that can touch each other. A collider belongs to the nearest body on its object or above it; without one it is static. Its size follows
// the object's world scale. Fields may be written at any time, and take effect in the next step.
//
// Shapes count as touching when their edges are less than 0.02 units apart: if an area must not touch its neighbours, make it that much smaller.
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
    bool isTrigger = false;  ///< reports contacts, but nothing bounces off it
    float restitution = 0;   ///< the share of speed that is kept in a bounce; of two colliders the larger value counts
    Vector2 share{1, 1};     ///< factors of the shape's width and height: a smaller shape, for a while, frees what got stuck in it

    /// Returns the current bounds in the world. If the collider is inactive, they have no size and lie at its object.
    Rect Bounds();
    /// Returns the closest point within the bounds: for a point inside, the point itself.
    Vector2 ClosestPoint(Vector2 point);
    bool Contains(Vector2 point);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnSceneChanged() override;
    void OnLayerChanged() override;

    FIELDS(offset, isTrigger, restitution, share)

protected:
    /// Corners of a convex polygon, or the centre of a circle and its radius.
    struct Outline {
        static constexpr size_t MOST_CORNERS = 8;
        std::array<Vector2, MOST_CORNERS> corners;
        size_t count = 0;
        float radius = 0;
        bool IsCircle() const { return count == 1; }
        bool operator==(const Outline&) const = default;
    };
    /// Returns the full shape in the object's local space. Called in every step.
    virtual Outline MakeOutline() const = 0;
    /// Returns the same, scaled by `share`.
    Outline MakeScaledOutline() const;

private:
    friend class PhysicsWorld;
    friend class Meetings;

    bool isOn_ = false;        ///< between `OnEnabled` and `OnDisabled`
    uint32_t activation_ = 0;  ///< how often it was enabled: tells whether its object was put into a pool and reused since a contact
    Solid* solid_ = nullptr;
    b2Fixture* fixture_ = nullptr;
    Outline own_;     ///< the last result of `MakeScaledOutline`
    Outline placed_;  ///< the same in the solid's space, as the fixture has it
    uint32_t seenVersion_ = 0;
    bool isMoved_ = false;  ///< moved, added or changed since the last step; see `Meetings::NoteMoved`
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
    std::vector<Vector2> points;  ///< 3 to 8; their convex hull counts
    void OnEnabled() override;
    FIELDS_AND(Collider, points)

private:
    Outline MakeOutline() const override;
};

}  // namespace engine
