// The four kinds of buffs. Each object describes what a buff does at one of its levels, and is constant. `BuffManager` keeps what changes during a
// battle.
#pragma once

#include <vector>

#include "battle/BallManager.h"
#include "battle/combat/ActionPlayer.h"
#include "battle/combat/DamageCalculator.h"
#include "core/data/BuffTable.h"

namespace Vantorel {

/// A buff that changes the modifiers of the whole battle, such as the attack, as long as the player has it.
struct GloabalBuffInst : BuffTemplateInst {
    GlobalGroup group;
    FIELDS_AND(BuffTemplateInst, group)
};

/// Base of the buffs that act only if `condition` is true and the random rule `rule` allows it. By default they always act.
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

/// A buff that adds to the damage of hits.
struct HitDamageBuffInst : ConditionalBuffInst {
    DamageGroup group;
    SpecialData addition;  ///< factor for `group`, read at each hit, such as the ball's combo; by default 1
    FIELDS_AND(ConditionalBuffInst, group, addition)
};

/// A buff that plays an action, such as a new ball, when a certain event happens.
struct ConditionActionBuffInst : ConditionalBuffInst {
    ElementType triggerElement = ElementType::None;  ///< element whose use triggers the buff; only for buffs with the trigger `SkillOrElement`
    SkillType triggerSkill = SkillType::NoneSkill;   ///< skill whose use triggers the buff; only for buffs with the trigger `SkillOrElement`
    ActionPlayer::Type actionType = ActionPlayer::Type::None;
    ActionPlayer::ActionArgs baseArgs;
    ActionPlayer::ActionArgSetting argSetting;

    void Play(HitContext* hit) const;
    FIELDS_AND(ConditionalBuffInst, triggerElement, triggerSkill, actionType, baseArgs, argSetting)
};

/// A buff that adds balls to those volleys for which `condition` is true. Without a condition, it adds balls to every volley.
struct AddBallBuffInst : BuffTemplateInst {
    std::shared_ptr<SpecialInfoCondition> condition;
    AddBallGroup group;
    SpecialData addition;  ///< factor for `group`, read for each volley, such as the character's energy; by default 1

    void AddBall(int rawCount, std::vector<BallManager::BallComponents>& balls) const;
    FIELDS_AND(BuffTemplateInst, condition, group, addition)
};

}  // namespace Vantorel
