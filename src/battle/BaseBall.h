// A ball in flight. Its speed never falls below its launch speed. It rebounds from bricks, and each contact with a brick counts as one hit.
//
// Ball objects are pooled. A flight begins with `Init` and ends with `DoBeforeDestroy`. A star ball passes through bricks and hits each one that it
// crosses; it rebounds only from walls.
#pragma once

#include <memory>
#include <vector>

#include "battle/combat/EffectManager.h"
#include "core/HitContext.h"
#include "core/data/BallTable.h"
#include "core/data/TriggerRule.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"

namespace Vantorel {

/// An element or a skill of a ball. It acts on every hit if `freeUse` is set, on the next hit if `freeUseOnce` is set, and otherwise when its rule,
/// `executor`, allows it.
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

/// Counters of what one ball has done in the running shot.
struct ShootingData {
    int id = 0;     ///< number of balls in flight when this ball was added, itself included; a clone has the number of its original
    int combo = 0, kill = 0, hitWall = 0;
    int hitWallRecent = 0;  ///< set to 2 when the ball hits a wall, then reduced by 1 with each brick that it hits, down to 0
    int portals = 0;        ///< number of portals that the ball went through since it last hit a brick
};

class BaseBall : public engine::Component {
public:
    engine::Ref<engine::Object> looks;  ///< parent of the ball's visible effect; null: the ball itself

    void Init(bool star, ElementType element, std::shared_ptr<RandomExecutor> executor);
    void DoBeforeDestroy();
    /// Returns a number that changes at the start and at the end of every flight. Ball objects are reused: compare it to learn whether a ball is
    /// still in the same flight.
    int FlightNumber() const { return flight_; }

    void AddElement(ElementType element, std::shared_ptr<RandomExecutor> executor);
    void AddSkill(SkillType skill, std::shared_ptr<PRDRandom> random);
    const std::vector<BallSkillComponent>& skills() const { return skills_; }
    SkillType mainSkill() const { return skills_.empty() ? SkillType::NoneSkill : skills_.front().skillType; }
    /// Returns the ball's element, or `None` if the ball can't apply an element at present. Whether a hit applies the element is decided at random.
    ElementType elementType() const { return element_ && element_->canUse() ? element_->elementType : ElementType::None; }
    bool HasElement() const { return element_ && element_->elementType != ElementType::None; }
    bool IsStar() const { return isStar_; }
    const BallConfig& config() const;

    engine::Vector2 Position() const { return GetTransform().Position().XY(); }
    engine::Vector2 Velocity() const { return body_->Velocity(); }
    /// Returns the ball's velocity at the start of the physics step, before the contact that is being handled.
    engine::Vector2 PreVelocity() const { return preVelocity_; }
    float LaunchVelocity() const { return launchVelocity_; }
    void RefreshLaunchVelocity();
    void SetVelocity(engine::Vector2 velocity);
    /// Called in every physics step: keeps the speed from falling below the launch speed, and turns the ball's object to its flight direction. Frees
    /// a ball that got stuck, and calls back a ball that has left the field.
    void Check();
    void UpdateEffect();
    void OnHitBrick(BaseBrick& brick, engine::Vector2 hitPoint, bool ignoreHard);

    ShootingData Shooting;
    /// The element that the ball shows. A wind ball can pick up the fire or ice of a brick that it hits: then it shows that element, and carries it
    /// to the next bricks.
    ElementType elementForEffect = ElementType::None;
    bool isSmallSplit = false, isClone = false;
    bool beCloned = false;  ///< a gate (`AddAbilityBrick`) has already multiplied this ball, so no gate multiplies it again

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
