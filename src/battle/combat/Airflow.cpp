#include "battle/combat/Airflow.h"

#include "archive/EventRecord.h"
#include "battle/bricks/BaseBrick.h"
#include "battle/combat/ElementManager.h"
#include "core/GeometryUtil.h"
#include "core/data/DataManager.h"
#include "core/data/ElementTable.h"
#include "core/data/GlobalGroup.h"
#include "engine/physics/Body.h"

namespace Vantorel {

REGISTER_COMPONENT(Airflow)

using engine::Vector2;

void Airflow::Init(Vector2 direction, ElementType element, const HitContext& cause) {
    const GlobalGroup& run = *DataManager::buffRT;
    direction = engine::IsNoDirection(direction) ? GeometryUtil::RandomDirection(180) : direction.Normalized();
    hold_ = ElementManager::Instance()->remainEvent.Take();
    cause_ = cause;
    start_ = GetTransform().Position();
    way_ = run.windLength;
    GetTransform().SetUp(direction);
    GetTransform().SetLocalScale({run.windSize, 1, 1});
    GetObject().Get<engine::Body>()->SetVelocity(direction * (DataManager::elementTable().wind.windSpeed * way_));
    element_ = ElementType::None;
    damageType_ = DamageType::WindFlow;
    airFlow->SetActive(true);
    fireFlow->SetActive(false);
    iceFlow->SetActive(false);
    TakeUp(element);
}

void Airflow::TakeUp(ElementType element) {
    if (element == element_ || !DataManager::buffRT->CheckReflect(ElementType::Wind, element)) return;
    element_ = element;
    damageType_ = element == ElementType::Fire ? DamageType::WindOnFire : DamageType::WindOnIce;
    airFlow->SetActive(false);
    fireFlow->SetActive(element == ElementType::Fire);
    iceFlow->SetActive(element == ElementType::Ice);
    EventRecord::OnTriggerReflect(damageType_);
}

void Airflow::OnFrame() {
    if (engine::Distance(GetTransform().Position(), start_) > way_) EffectManager::Instance()->DestroyEffect(&GetObject());
}

void Airflow::OnTriggerContact(const engine::Contact& contact) {
    constexpr float BIG = 1.2f;
    auto* brick = contact.otherObject.GetInParents<BaseBrick>();
    if (contact.otherObject.LayerNumber() != static_cast<int>(engine::Layer::Brick) || !brick || brick->isDestroyed) return;
    if (element_ == ElementType::None) TakeUp(brick->DebuffElement());

    const WindConfig& wind = DataManager::elementTable().wind;
    Vector2 place = GetTransform().Position().XY();
    HitContext hit;
    hit.ball = cause_.ball;
    hit.hitCount = cause_.hitCount;
    hit.brick = brick;
    hit.hitPoint = contact.other.ClosestPoint(place);
    hit.hitDirection = (hit.hitPoint - place).Normalized();
    hit.damageType = damageType_;
    brick->PlayHitFlash(hit);
    (GetTransform().LocalScale().x > BIG ? wind.bigAirflowHit : wind.airflowHit).Play(hit.hitPoint, hit.hitDirection);
    int life = brick->LifeNumber();
    ElementManager::Instance()->ElementReaction(brick, element_, hit.hitPoint, hit.hitDirection, hit, DataManager::buffRT->GetLevel(element_), true);
    if (brick->LifeNumber() == life) DamageCalculator::DoElementDamage(*brick, wind.elementDamage.Value(), hit);
}

}  // namespace Vantorel
