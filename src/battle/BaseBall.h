// A flying ball: it never gets slower than its launch speed, rebounds, and turns every contact with a brick into one hit.
//
// Ball objects are pooled. A flight begins with `Init` and ends with `DoBeforeDestroy`. A star ball passes through bricks and hits each one
// that it crosses; only walls turn it.
#pragma once

#include <memory>
#include <vector>

#include "combat/EffectManager.h"
#include "core/HitContext.h"
#include "core/data/BallTable.h"
#include "core/data/TriggerRule.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"

namespace Vantorel {

/// Whether the ball's element or skill acts on a hit: free of charge, or by its rule.
class BallAbilityComponent {
public:
    explicit BallAbilityComponent(std::shared_ptr<RandomExecutor> rule) : executor(std::move(rule)) {}
    virtual ~BallAbilityComponent() = default;

    bool canUse() const { return freeUse || freeUseOnce || (executor && executor->CanUse()); }
    void OnBallHitBrick(HitContext& hit);
    virtual void TriggerAbility(HitContext& hit) = 0;

    bool freeUse = false, freeUseOnce = false;
    std::shared_ptr<RandomExecutor> executor;
};

class BallElementComponent final : public BallAbilityComponent {
public:
    BallElementComponent(ElementType type, std::shared_ptr<RandomExecutor> rule) : BallAbilityComponent(std::move(rule)), elementType(type) {}
    void TriggerAbility(HitContext& hit) override;
    ElementType elementType;
};

class BallSkillComponent final : public BallAbilityComponent {
public:
    BallSkillComponent(SkillType type, std::shared_ptr<RandomExecutor> rule) : BallAbilityComponent(std::move(rule)), skillType(type) {}
    void TriggerAbility(HitContext& hit) override;
    SkillType skillType;
};

/// What a ball has done in this shot.
struct ShootingData {
    int id = 0;     ///< its place among the balls when it joined them, from 1
    int combo = 0, kill = 0, hitWall = 0;
    int hitWallRecent = 0;  ///< 2 after a wall, one less with every brick
    int portals = 0;        ///< gone through since the last brick
};

class BaseBall : public engine::Component {
public:
    engine::Ref<engine::Object> looks;  ///< what the ball's effect hangs on

    void Init(bool star, ElementType element, std::shared_ptr<RandomExecutor> executor);
    void DoBeforeDestroy();
    /// Changes with every take-off and landing: tells this flight from the next one of the same object.
    int FlightNumber() const { return flight_; }

    void AddElement(ElementType element, std::shared_ptr<RandomExecutor> executor);
    void AddSkill(SkillType skill, std::shared_ptr<PRDRandom> random);
    const std::vector<BallSkillComponent>& skills() const { return skills_; }
    SkillType mainSkill() const { return skills_.empty() ? SkillType::NoneSkill : skills_.front().skillType; }
    /// The element in force.
    ElementType elementType() const { return element_ && element_->canUse() ? element_->elementType : ElementType::None; }
    bool HasElement() const { return element_ && element_->elementType != ElementType::None; }
    bool IsStar() const { return isStar_; }
    const BallConfig& config() const;

    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return body_->Velocity(); }
    /// Before the contact that is being handled.
    engine::Vector2 PreVelocity() const { return preVelocity_; }
    float LaunchVelocity() const { return launchVelocity_; }
    void RefreshLaunchVelocity();
    void SetVelocity(engine::Vector2 velocity);
    /// Speed floor, direction of the picture, balls that got lost or stuck.
    void Check();
    void UpdateEffect();
    void OnHitBrick(BaseBrick& brick, engine::Vector2 hitPoint, bool ignoreHard);

    ShootingData Shooting;
    ElementType elementForEffect = ElementType::None;  ///< what is seen, and what wind carries along
    bool isSmallSplit = false, isClone = false;
    bool beCloned = false;  ///< a gate has multiplied it

    void OnCreated() override;
    void OnStep() override { preVelocity_ = body_->Velocity(); }
    void OnSolidContact(const engine::Contact& contact) override;
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS(looks)

private:
    void Face(engine::Vector2 direction);
    void CheckDisturbance();
    HitContext MakeHit(BaseBrick& brick, engine::Vector2 hitPoint, bool ignoreHard) const;
    void UseAbilities(HitContext& hit);
    void TryBindEffect(const engine::Template* source, float scale);

    engine::Ref<engine::Body> body_;
    bool isStar_ = false;
    int flight_ = 0, collisionCount_ = 0;
    engine::Vector2 preVelocity_, facing_;
    float launchVelocity_ = 0;
    std::vector<BallSkillComponent> skills_;
    std::optional<BallElementComponent> element_;
    EffectBinder effect_;
};

}  // namespace Vantorel
