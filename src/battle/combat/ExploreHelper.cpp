#include "battle/combat/ExploreHelper.h"

#include "engine/physics/Body.h"

namespace Vantorel {

REGISTER_COMPONENT(Explodable)
REGISTER_COMPONENT(ExplosionForce)
REGISTER_COMPONENT(ExploreHelper)

void ExploreSetting::Explore() const {
    for (const auto& explodable : explodables) explodable->reuseExplore();
    for (const auto& push : forces)
        for (const auto& explodable : explodables)
            explodable->GetObject().Get<engine::SpriteBreaker>()->Push(push->GetTransform().Position().XY(), push->force, push->radius);
}

void Explodable::reuseExplore() {
    auto* breaker = GetObject().Get<engine::SpriteBreaker>();
    if (breaker && std::exchange(canReusePlay_, false)) Start(reusePlay(breaker));
}

engine::Routine Explodable::reusePlay(engine::Ref<engine::SpriteBreaker> breaker) {
    constexpr float FALLS = 4;
    std::vector<engine::Vector3> places;
    for (const auto& piece : breaker->Pieces()) {
        places.push_back(piece->GetTransform().LocalPosition());
        piece->SetActive(true);
    }
    co_await engine::Seconds(FALLS);
    for (size_t i = 0; i < places.size(); ++i) {
        const auto& piece = breaker->Pieces()[i];
        if (!piece) continue;
        piece->SetActive(false);
        piece->Get<engine::Body>()->SetVelocity({});
        piece->GetTransform().SetLocalPosition(places[i]);
    }
    canReusePlay_ = true;
}

}  // namespace Vantorel
