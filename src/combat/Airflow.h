// A gust: it flies straight on through every brick in its way, hits each once, and carries fire or ice along from the first that has it.
//
// The turn waits for it, from its launch until it has flown its way.
#pragma once

#include "core/HitContext.h"
#include "core/RemainEvent.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class Airflow final : public engine::Component {
public:
    engine::Ref<engine::Object> airFlow, fireFlow, iceFlow;  ///< its three looks

    /// A zero direction flies anywhere.
    void Init(engine::Vector2 direction, ElementType element, const HitContext& cause);

    void OnFrame() override;
    void OnDisabled() override { hold_ = nullptr; }
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS(airFlow, fireFlow, iceFlow)

private:
    /// Nothing that the run does not let wind carry.
    void TakeUp(ElementType element);

    ElementType element_ = ElementType::None;
    DamageType damageType_ = DamageType::WindFlow;
    HitContext cause_;
    engine::Vector3 start_;
    float way_ = 0;
    RemainEvent::Hold hold_;
};

}  // namespace Vantorel
