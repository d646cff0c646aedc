// Shapes that touch each other. A collider belongs to the nearest body at or above its object, else it stands by itself and is
// static; it follows the object's world scale. Fields may be written at any time; they count from the next step.
//
// Shapes whose edges lie within 0.02 of each other touch: an area that shall reach no neighbour stays that much smaller.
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
    bool isTrigger = false;  ///< reports contacts and turns nothing away
    float restitution = 0;   ///< of two colliders the larger one counts
    Vector2 share{1, 1};     ///< of its shape's width and height: what got stuck in it comes free while it is smaller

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
    /// In the object's own space. Asked in every step.
    virtual Outline MakeOutline() const = 0;
    Outline MakeShare() const;

private:
    friend class PhysicsWorld;
    friend class Meetings;

    bool isOn_ = false;        ///< between "enabled" and "disabled"
    uint32_t activation_ = 0;  ///< counts those times: one taken from a pool anew is no longer who was touched before
    Solid* solid_ = nullptr;
    b2Fixture* fixture_ = nullptr;
    Outline own_;     ///< as `MakeShare` gave it last
    Outline placed_;  ///< the same in the body's space, as the fixture has it
    uint32_t seenVersion_ = 0;
    bool isMoved_ = false;  ///< since the last step, or new, or switched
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
