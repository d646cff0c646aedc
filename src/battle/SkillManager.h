// Skills of balls, bricks and buffs: bomb, laser, split. A skill is an effect; the damage is dealt by the area on it.
#pragma once

#include <optional>

#include "core/HitContext.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Object.h"

namespace Vantorel {

class SkillManager {
public:
    /// Battle start: nothing is selected.
    static void Init();
    // The skill that the player has selected for the next shot; a cancelled aim drops it.
    static bool UseSkill() { return useSkill_; }
    static void SetUseSkill(bool isUsed) { useSkill_ = isUsed; }
    static SkillType CurrentSkillType() { return currentSkillType_; }
    static void SetCurrentSkillType(SkillType skill) { currentSkillType_ = skill; }

    static SkillType RandomSkill();
    /// `first`: not caused by another skill; for the counters.
    static void PlaySkill(SkillType skill, ElementType element, engine::Vector2 position, HitContext* hit, int level, bool first);

private:
    static inline bool useSkill_ = false;
    static inline SkillType currentSkillType_ = SkillType::NoneSkill;
};

/// Hits every brick that its trigger meets while the effect is shown.
class SkillDamageRange final : public engine::Component {
public:
    bool isLightning = false;  ///< thunder damage, stronger on marked bricks
    SkillType skillType = SkillType::NoneSkill;
    ElementType elementType = ElementType::None;
    float TriggerDelayTime = 0;
    std::optional<HitContext> owner;  ///< the hit that caused the effect, while it is shown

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
