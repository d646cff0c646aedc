#include "engine/physics/HiddenCorner.h"

#include "engine/physics/CollisionMatrix.h"
#include "engine/physics/Solid.h"

namespace engine {

namespace {

constexpr float PAST = 0.02f;  // how far beyond a corner a neighbour is looked for, in units

/// Returns whether there is another solid collider at this point, which the ball can touch as well.
bool IsFilled(b2Vec2 point, const b2Fixture& polygon, const b2Fixture& ball) {
    struct Query : b2QueryCallback {
        b2Vec2 point;
        const b2Fixture *polygon, *ball;
        bool isFilled = false;
        bool ReportFixture(b2Fixture* fixture) override {
            isFilled = fixture != polygon && fixture != ball && !fixture->IsSensor() && !IsDynamic(*fixture) &&
                       LayersMeet(LayerOf(*fixture), LayerOf(*ball)) && fixture->TestPoint(point);
            return !isFilled;
        }
    } query;
    query.point = point;
    query.polygon = &polygon;
    query.ball = &ball;
    ball.GetBody()->GetWorld()->QueryAABB(&query, {point, point});
    return query.isFilled;
}

}  // namespace

bool IsHiddenCorner(const b2Contact& contact) {
    // The library puts the polygon of such a pair first.
    const b2Fixture &polygon = *contact.GetFixtureA(), &ball = *contact.GetFixtureB();
    const b2Manifold& manifold = *contact.GetManifold();
    if (manifold.type != b2Manifold::e_faceA || polygon.GetType() != b2Shape::e_polygon || ball.GetType() != b2Shape::e_circle) return false;
    const auto& shape = static_cast<const b2PolygonShape&>(*polygon.GetShape());
    for (int i = 0; i < shape.m_count; ++i)
        if (b2Dot(shape.m_normals[i], manifold.localNormal) > 0.9999f) return false;  // a side, no corner

    for (int i = 0; i < shape.m_count; ++i) {
        b2Vec2 corner = shape.m_vertices[i];
        if (!(corner == manifold.localPoint)) continue;
        // Sides run counter-clockwise: one ends at this corner, the next begins there. A neighbour would continue one of them.
        b2Vec2 endingNormal = shape.m_normals[(i + shape.m_count - 1) % shape.m_count], beginningNormal = shape.m_normals[i];
        b2Vec2 onwards(-endingNormal.y, endingNormal.x), backwards(beginningNormal.y, -beginningNormal.x);
        for (b2Vec2 past : {PAST * onwards - PAST * endingNormal, PAST * backwards - PAST * beginningNormal})
            if (IsFilled(polygon.GetBody()->GetWorldPoint(corner + past), polygon, ball)) return true;
    }
    return false;
}

}  // namespace engine
