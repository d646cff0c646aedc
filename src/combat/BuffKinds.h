// The four kinds of buffs. Each record describes one level of a buff, and never changes: `BuffManager` keeps what a rule has to remember.
#pragma once

#include <vector>

#include "battle/BallManager.h"
#include "combat/ActionPlayer.h"
#include "combat/DamageCalculator.h"
#include "core/data/BuffTable.h"

namespace Vantorel {

/// Adds modifiers to the whole battle, as long as the player has the buff.
struct GloabalBuffInst : BuffTemplateInst {
    GlobalGroup group;
    FIELDS_AND(BuffTemplateInst, group)
};

/// The base of buffs that act only if their condition is true and their rule allows it. Without either they always act.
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
    SpecialData addition;  ///< factor of `group`
    FIELDS_AND(ConditionalBuffInst, group, addition)
};

/// Plays an action when its trigger is raised.
struct ConditionActionBuffInst : ConditionalBuffInst {
    ElementType triggerElement = ElementType::None;  ///< only for the trigger `SkillOrElement`: the element that raises it, or ...
    SkillType triggerSkill = SkillType::NoneSkill;   ///< ... the skill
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
    SpecialData addition;  ///< factor of `group`

    void AddBall(int rawCount, std::vector<BallManager::BallComponents>& balls) const;
    FIELDS_AND(BuffTemplateInst, condition, group, addition)
};

}  // namespace Vantorel
