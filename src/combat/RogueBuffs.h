// Rogue buffs: designer's assets that change the run while the rogue manager holds them.
//
// Each kind changes one list or count of the manager and takes it back. The assets are constant but for their dice.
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

/// How long a buff stays.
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
    int limitRound = 1;           ///< layers that a `TimeLimitBuff` lasts
    std::vector<BuffRef> preSkill;  ///< needed before it can be chosen: all of them, or any
    bool isAnd = false;
    std::vector<std::string> formatString;  ///< fills the gaps of its description

    virtual void AddBuff(RogueManager& run) = 0;
    virtual void RemoveBuff(RogueManager& run) = 0;
    virtual void RoundEnd() {}
    /// A kill or a growing combo.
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

/// What a character learns for good.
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

// --- What skills and elements do ---

/// A skill's area brings an element, too.
struct SkillWithElementBuff final : BaseRogueBuff {
    SkillType skill = SkillType::NoneSkill;
    ElementType element = ElementType::None;
    float probability = 1;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, skill, element, probability)
};

/// Rules that a run owns or does not.
struct SpecialFlags {
    bool iceBreak = false;        ///< balls hurt frozen bricks once more
    bool windDouble = false;      ///< skills of wind blow
    bool splitWithSkill = false;  ///< small split balls may carry bombs and lasers
    SpecialFlags& Set(const SpecialFlags& flags, bool value);
    FIELDS(iceBreak, windDouble, splitWithSkill)
};

struct SpecialBuff final : BaseRogueBuff {
    SpecialFlags buff;
    void AddBuff(RogueManager& run) override;
    /// Also what another buff has set.
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, buff)
};

/// Plays a skill where a brick was killed, or at each combo, while a count holds.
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

/// Now and then a weather strikes the field at the end of a round.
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

/// Several at once: members of the type `SubBuff`.
struct BuffGroup final : BaseRogueBuff {
    std::vector<BuffRef> SubBuff;
    void AddBuff(RogueManager& run) override;
    void RemoveBuff(RogueManager& run) override;
    FIELDS_AND(BaseRogueBuff, SubBuff)
};

}  // namespace Vantorel::Rogue
