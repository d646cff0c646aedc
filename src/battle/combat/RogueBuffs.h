// Rogue buffs: assets that designers write, and that act as long as `RogueManager` has them. They are not the buffs that the player picks: for those
// see BuffManager.h.
//
// A level can name them as a reward for the victory ("victoryBuffs"). No level does so yet. Each is a file of its own, for example
// content/Data/Rogue/Frost.json:
//
//     { "buff": { "kind": "SpecialBuff", "buffType": "PermanentBuff", "buff": { "iceBreak": true } } }
//
// Most kinds change lists or counts of the manager, and undo that when they are removed. Apart from their random generators the assets are constant.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/StatisticsManager.h"
#include "core/data/EffectPair.h"
#include "core/data/TriggerRule.h"
#include "core/data/ValueMaker.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Routine.h"

namespace Vantorel::Rogue {

class RogueManager;
struct BaseRogueBuff;

/// Decides how long a rogue buff stays. A `TimeLimitBuff` ends after some rows of new bricks. A `PermanentBuff` also stays in the next level. All
/// others end with the battle. `SubBuff`: a member of a `BuffGroup`.
enum class RogueBuffType : int32_t { None = 0, RogueBuff = 1, TimeLimitBuff = 2, LevelEntry = 3, PermanentBuff = 4, InitSkill = 5, SubBuff = 6 };
ENUM_NAMES(RogueBuffType, None, RogueBuff, TimeLimitBuff, LevelEntry, PermanentBuff, InitSkill, SubBuff)

struct RogueBuffAsset final : engine::DataAsset {
    std::shared_ptr<BaseRogueBuff> buff;
    FIELDS(buff)
};
using BuffRef = engine::AssetRef<RogueBuffAsset>;

struct BaseRogueBuff : engine::PolymorphicRecord {
    int ID = 0;
    RogueBuffType buffType = RogueBuffType::RogueBuff;
    int limitRound = 1;           ///< for a `TimeLimitBuff`: number of rows of new bricks after which it ends
    std::vector<BuffRef> preSkill;  ///< buffs that must be in effect before this one can be offered: all of them if `isAnd`, else at least one
    bool isAnd = false;
    std::vector<std::string> formatString;  ///< texts for the placeholders in the buff's description

    virtual void AddBuff(RogueManager& run) = 0;
    virtual void RemoveBuff(RogueManager& run) = 0;
    virtual void RoundEnd() {}
    /// Called when a brick is killed (`StatisticsType::Kill`), and each time a brick is damaged (`StatisticsType::Combo`).
    virtual void OnHitEvent(StatisticsType, HitContext&) {}

    FIELDS(ID, buffType, limitRound, preSkill, isAnd, formatString)
};

// --- Counts and skills ---

struct AddSkillBuff final : BaseRogueBuff {
    SkillType skill = SkillType::NoneSkill;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, skill)
};

struct BallSkillBuff final : BaseRogueBuff {
    int ballCnt = 0;
    SkillType skillType = SkillType::NoneSkill;
    float ballMultiple = 0;
    int shootSpecialIntervalReduction = 0;
    void AddBuff(RogueManager& run) override { Change(run, 1); }
    void RemoveBuff(RogueManager& run) override { Change(run, -1); }
    FIELDS_AND(BaseRogueBuff, ballCnt, skillType, ballMultiple, shootSpecialIntervalReduction)

private:
    void Change(RogueManager& run, int sign) const;
};

/// Unlocks abilities for the player, which he keeps in all later battles.
struct CharacterBuff final : BaseRogueBuff {
    PropsType GetProps = PropsType::None;
    bool GetReflact = false, SkillQuickFull = false;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager&) override {}
    FIELDS_AND(BaseRogueBuff, GetProps, GetReflact, SkillQuickFull)
};

// --- Damage ---

struct DamageBuff {
    ValueMaker baseAdd, criticalDamage, healthPercent, killRate;
    DamageBuff& operator+=(const DamageBuff& other);
    FIELDS(baseAdd, criticalDamage, healthPercent, killRate)
};

struct BaseAddDamageBuff : BaseRogueBuff {
    DamageBuff buff;
    virtual bool ConditionTrue(const HitContext&) { return true; }
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, buff)
};

struct ConditionAddDamageBuff final : BaseAddDamageBuff {
    int combo = 0, ballID = 0;
    CompareType comboCompare = CompareType::True, ballCompare = CompareType::True;
    float probability = 1;
    bool ConditionTrue(const HitContext& hit) override;
    void AddBuff(RogueManager& run) override;
    FIELDS_AND(BaseAddDamageBuff, combo, ballID, comboCompare, ballCompare, probability)

private:
    PRDRandom prd_;
};

struct DamageTypeAddDamageBuff final : BaseAddDamageBuff {
    DamageType damageType = DamageType::None;
    bool onlyElementSkill = false;
    bool ConditionTrue(const HitContext& hit) override;
    FIELDS_AND(BaseAddDamageBuff, damageType, onlyElementSkill)
};

// --- Skills and elements ---

/// Adds an element to a skill. With the chance `probability`, each brick that the area of the skill hits also gets the element.
struct SkillWithElementBuff final : BaseRogueBuff {
    SkillType skill = SkillType::NoneSkill;
    ElementType element = ElementType::None;
    float probability = 1;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, skill, element, probability)
};

/// Special rules that buffs switch on.
struct SpecialFlags {
    bool iceBreak = false;        ///< a ball that hits a frozen brick also deals the damage of breaking ice; star balls don't
    bool windDouble = false;      ///< skills with the element wind also make gusts of wind where they hit
    bool splitWithSkill = false;  ///< small split balls may carry bombs and lasers
    SpecialFlags& Set(const SpecialFlags& flags, bool value);
    FIELDS(iceBreak, windDouble, splitWithSkill)
};

struct SpecialBuff final : BaseRogueBuff {
    SpecialFlags buff;
    void AddBuff(RogueManager& run) override;
    /// Switches the buff's special rules off, even if another buff has also switched them on.
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, buff)
};

/// Starts a skill or a lightning strike at a brick that is killed or damaged, if the condition `query` is true. `query.quest.type` selects the event:
/// `Kill` or `Combo` (damage).
struct ConditionActionBuff final : BaseRogueBuff {
    enum class TriggerAction : int32_t { None = 0, Bomb, Split, Laser, Lighting };
    StatisticQuery query;
    TriggerAction action = TriggerAction::None;
    void AddBuff(RogueManager&) override {}
    void RemoveBuff(RogueManager&) override {}
    void OnHitEvent(StatisticsType event, HitContext& hit) override;
    FIELDS_AND(BaseRogueBuff, query, action)
};
ENUM_NAMES(ConditionActionBuff::TriggerAction, None, Bomb, Split, Laser, Lighting)

/// Lets a weather, such as a thunderstorm, strike the field at the end of some rounds, which are chosen at random.
struct WeatherBuff final : BaseRogueBuff {
    ElementType element = ElementType::None;
    EffectPair weatherEffect, weatherEffectPre;
    RandomRule roundTriggerRule, elementTriggerRule;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager&) override {}
    void RoundEnd() override;
    FIELDS_AND(BaseRogueBuff, element, weatherEffect, weatherEffectPre, roundTriggerRule, elementTriggerRule)

private:
    RandomExecutor roundExecutor_, elementExecutor_;
};

/// Several buffs in one. Its members must have the type `SubBuff`.
struct BuffGroup final : BaseRogueBuff {
    std::vector<BuffRef> SubBuff;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, SubBuff)
};

}  // namespace Vantorel::Rogue
