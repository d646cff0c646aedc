// Scenery that breaks: its pictures fly apart. A while later their fragments are put back, so that it can break again.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/render/SpriteBreaker.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Lets a picture burst: its `SpriteBreaker`, on the same object, makes the fragments, which then fly. The whole picture must be hidden by the
/// caller.
class Explodable final : public engine::Component {
public:
    /// Lets the fragments fly. No-op while they are still flying.
    void reuseExplore();

private:
    engine::Routine reusePlay(engine::Ref<engine::SpriteBreaker> breaker);
    bool canReusePlay_ = true;
};

/// Pushes the fragments of bursting pictures away from this object.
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
    ExploreSetting level2Explore;  ///< the wall of chapter 2, which bursts when its boss comes
    FIELDS(level2Explore)
};

}  // namespace Vantorel
