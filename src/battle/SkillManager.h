// Skills of balls and buffs: bomb, laser, split. Bomb and laser show an effect, and the `SkillDamageRange` on that effect deals the damage. Split
// makes new balls.
#pragma once

#include <optional>

#include "core/HitContext.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class SkillManager {
public:
    /// Called when a battle starts: clears the selected skill.
    static void Init();
    /// Not used: always false, because no code selects a skill for the next shot.
    static bool UseSkill() { return useSkill_; }
    static void SetUseSkill(bool isUsed) { useSkill_ = isUsed; }
    static SkillType CurrentSkillType() { return currentSkillType_; }
    static void SetCurrentSkillType(SkillType skill) { currentSkillType_ = skill; }

    static SkillType RandomSkill();
    /// Plays the skill at `position`. `hit`: the hit that has caused it; null: no hit. `first` is only passed on to the listeners of
    /// `StatisticsManager::OnSkill`: false if `ActionPlayer` plays the skill as the action of a buff, else true.
    static void PlaySkill(SkillType skill, ElementType element, engine::Vector2 position, HitContext* hit, int level, bool first);

private:
    static inline bool useSkill_ = false;
    static inline SkillType currentSkillType_ = SkillType::NoneSkill;
};

/// The area of a skill's effect: damages every brick that touches its trigger collider while the effect is shown.
class SkillDamageRange final : public engine::Component {
public:
    bool isLightning = false;  ///< deals thunder damage, which grows with each thunder hit on the same brick in this round, up to a maximum
    SkillType skillType = SkillType::NoneSkill;
    ElementType elementType = ElementType::None;
    /// Seconds from the start of the effect until the area begins to hit bricks.
    float TriggerDelayTime = 0;
    std::optional<HitContext> owner;  ///< the hit that caused the skill; empty if no hit did

    void OnEnabled() override;
    void OnDisabled() override { owner.reset(); }
    void OnTriggerContact(const engine::Contact& contact) override;

    FIELDS(isLightning, skillType, elementType, TriggerDelayTime)

private:
    HitContext HitOn(BaseBrick& brick, engine::Vector2 point) const;
    void AddElements(BaseBrick& brick, engine::Vector2 point, engine::Vector2 direction);
    void Strike(BaseBrick& brick);
};

}  // namespace Vantorel
