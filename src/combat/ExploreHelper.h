// Scenery that breaks: its pictures fly apart. A while later their fragments are put back, so that it can break again.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/render/SpriteBreaker.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Lets the fragments of the `SpriteBreaker` on the same object fly. It doesn't hide the whole picture.
class Explodable final : public engine::Component {
public:
    /// No-op while its fragments are flying.
    void reuseExplore();

private:
    engine::Routine reusePlay(engine::Ref<engine::SpriteBreaker> breaker);
    bool canReusePlay_ = true;
};

/// Pushes fragments away from its place.
class ExplosionForce final : public engine::Component {
public:
    float force = 5, radius = 3;
    FIELDS(force, radius)
};

struct ExploreSetting {
    std::vector<engine::Ref<Explodable>> explodables;
    std::vector<engine::Ref<ExplosionForce>> forces;
    void Explore() const;
    FIELDS(explodables, forces)
};

class ExploreHelper final : public Singleton<ExploreHelper> {
public:
    ExploreSetting level2Explore;  ///< the wall that the clock's hand breaks
    FIELDS(level2Explore)
};

}  // namespace Vantorel
