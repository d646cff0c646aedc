// A gust of wind: it flies straight through all bricks in its way and hits each once. From the first brick that burns or is frozen it takes fire or
// ice along, and spreads it.
//
// The turn waits until the gust has reached the end of its way.
#pragma once

#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class Airflow final : public engine::Component {
public:
    engine::Ref<engine::Object> airFlow, fireFlow, iceFlow;  ///< the gust's pictures: plain, with fire, with ice

    /// Starts the gust. `direction` zero: a random one. `cause`: the hit that has made the gust.
    void Init(engine::Vector2 direction, ElementType element, const HitContext& cause);

    void OnFrame() override;
    void OnDisabled() override { hold_ = nullptr; }
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS(airFlow, fireFlow, iceFlow)

private:
    /// Lets the gust carry this element on to other bricks. No-op unless a buff of the battle allows it.
    void TakeUp(ElementType element);

    ElementType element_ = ElementType::None;
    DamageType damageType_ = DamageType::WindFlow;
    HitContext cause_;
    engine::Vector3 start_;
    float way_ = 0;
    RemainEvent::Hold hold_;
};

}  // namespace Vantorel
