// Scenery that bursts: its sprites fly apart in fragments. A few seconds later the fragments are hidden and put back, so that it can burst again.
#pragma once

#include <vector>

#include "core/Singleton.h"
#include "engine/render/SpriteBreaker.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

/// Lets the sprite of this object burst into fragments. The `SpriteBreaker` on the same object makes them. The sprite itself must be hidden by the
/// caller.
class Explodable final : public engine::Component {
public:
    /// Lets the sprite burst: shows its fragments, which then fall. No-op while the fragments of the last burst are still shown.
    void reuseExplore();

private:
    engine::Routine reusePlay(engine::Ref<engine::SpriteBreaker> breaker);
    bool canReusePlay_ = true;
};

/// The centre of an explosion, from which the fragments of bursting sprites are pushed away. `ExploreSetting` lists the centres and the sprites.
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
    ExploreSetting level2Explore;  ///< the wall of chapter 2, which bursts when the boss of the chapter comes
    FIELDS(level2Explore)
};

}  // namespace Vantorel
