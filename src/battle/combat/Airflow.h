// A gust of wind: it flies straight through all bricks in its way and hits each once. If a buff allows it, the gust takes fire or ice from the first
// brick that burns or is frozen, and spreads it to the next ones.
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
    engine::Ref<engine::Object> airFlow, fireFlow, iceFlow;  ///< what the gust looks like: plain, with fire, with ice

    /// Starts the gust. `direction` zero: a random direction. `element`: fire or ice that the gust has from the start, if a buff allows it. `cause`:
    /// the hit that has made the gust.
    void Init(engine::Vector2 direction, ElementType element, const HitContext& cause);

    void OnFrame() override;
    void OnDisabled() override { hold_ = nullptr; }
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS(airFlow, fireFlow, iceFlow)

private:
    /// Gives the gust this element, which it then applies to the bricks that it meets. No-op unless a buff allows the element to react with wind.
    void TakeUp(ElementType element);

    ElementType element_ = ElementType::None;
    DamageType damageType_ = DamageType::WindFlow;
    HitContext cause_;
    engine::Vector3 start_;
    float way_ = 0;
    RemainEvent::Hold hold_;
};

}  // namespace Vantorel
