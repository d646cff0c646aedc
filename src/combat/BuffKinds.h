// What buffs do: one record for each level of a buff, of one of four kinds. The records are constant; what a rule has to remember is kept by
// the buff manager.
#pragma once

#include <vector>

#include "battle/BallManager.h"
#include "combat/ActionPlayer.h"
#include "combat/DamageCalculator.h"
#include "core/data/BuffTable.h"

namespace Vantorel {

/// Adds modifiers to the run while it is held.
struct GloabalBuffInst : BuffTemplateInst {
    GlobalGroup group;
    FIELDS_AND(BuffTemplateInst, group)
};

/// Buffs that ask a condition, then a rule. Without them they always act.
struct ConditionalBuffInst : BuffTemplateInst {
    RandomRule rule = Always();
    std::shared_ptr<HitCondition> condition;

    bool IsMet(const HitContext* hit) const { return !condition || condition->isTrue(hit); }
    FIELDS_AND(BuffTemplateInst, rule, condition)

private:
    static RandomRule Always() {
        RandomRule rule;
        rule.limitUseTime = false;
        return rule;
    }
};

/// Adds to the damage of hits.
struct HitDamageBuffInst : ConditionalBuffInst {
    DamageGroup group;
    SpecialData addition;  ///< times this
    FIELDS_AND(ConditionalBuffInst, group, addition)
};

/// Does something when its trigger comes.
struct ConditionActionBuffInst : ConditionalBuffInst {
    ElementType triggerElement = ElementType::None;  ///< for `SkillOrElement`: of which element, or ...
    SkillType triggerSkill = SkillType::NoneSkill;   ///< ... of which skill
    ActionPlayer::Type actionType = ActionPlayer::Type::None;
    ActionPlayer::ActionArgs baseArgs;
    ActionPlayer::ActionArgSetting argSetting;

    void Play(HitContext* hit) const;
    FIELDS_AND(ConditionalBuffInst, triggerElement, triggerSkill, actionType, baseArgs, argSetting)
};

/// Adds balls to a volley.
struct AddBallBuffInst : BuffTemplateInst {
    std::shared_ptr<SpecialInfoCondition> condition;
    AddBallGroup group;
    SpecialData addition;

    void AddBall(int rawCount, std::vector<BallManager::BallComponents>& balls) const;
    FIELDS_AND(BuffTemplateInst, condition, group, addition)
};

}  // namespace Vantorel
