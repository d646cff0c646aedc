// The rogue buffs of a battle: which ones are in effect, for how long, and what they change. Levels give them as a reward. They are not the buffs
// that the player picks: for those see BuffManager.h.
#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/combat/RogueConfig.h"
#include "core/Singleton.h"

namespace Vantorel::Rogue {

class RogueManager : public Singleton<RogueManager> {
public:
    /// Called when a battle starts. In levels that designers have made, ends all buffs except the permanent ones. In the endless mode, exactly the
    /// buffs that `NextLevelInherit` has recorded are in effect afterwards.
    void Init();
    /// Called before the next level begins: records the permanent buffs. In the endless mode only these stay.
    void NextLevelInherit();

    /// Replaces the list `AllRogueBuffs` by all rogue buffs in a folder.
    void LoadRogueAsset(const std::string& folder);
    /// Replaces the list `AllRogueBuffs` by the rogue buffs at these paths.
    void LoadRogueAsset(const std::vector<std::string>& paths);

    /// Puts the buff into effect; no-op if it is in effect already.
    void AddBuff(const BuffRef& buff);
    /// Ends the buff; no-op if it is not in effect.
    void RemoveBuff(const BuffRef& buff);
    bool ContainBuff(const BuffRef& buff) const { return std::ranges::count(currentAllBuffs_, buff) > 0; }
    /// Returns whether the buff can be added: no buff with the same id is in effect, and the buff's requirements (`BaseRogueBuff::preSkill`) are
    /// met.
    bool CheckCanUse(const BuffRef& buff) const;
    /// Picks one of `buffs` at random, by weight. Leaves out buffs that can't be added now (`CheckCanUse`) or are in `chosen`. Returns nothing if no
    /// buff is left.
    std::optional<BuffSelectResult> SelectOne(const std::vector<BuffSelectResult>& buffs, const std::vector<BuffSelectResult>& chosen) const;
    const std::vector<BuffRef>& AllRogueBuffs() const { return allRogueBuffs_; }

    // --- What the buffs change ---
    SpecialFlags specialBuff;
    std::vector<const SkillWithElementBuff*> currentSkillWithElement;
    std::vector<BaseAddDamageBuff*> damageBuffs;
    std::vector<SkillType> currentSkills;
    std::array<int, static_cast<size_t>(SkillType::End)> skillAddCnt{};  ///< number of extra balls with each skill, indexed by `SkillType`
    int ballAddCnt = 0, shootSpecialIntervalReduce = 0;
    float ballMulCnt = 0;

    int shootBallCnt() const;
    int shootSpecialInterval() const;
    /// The sum of what all damage buffs add to a hit, without those whose condition is false for this hit.
    struct DamageBuffFinal {
        float baseAdd = 0, criticalDamage = 0, healthPercent = 0, killRate = 0;
    };
    DamageBuffFinal FinalBuff(const HitContext& hit) const;
    /// Not used at present. Returns the skill of each ball in a volley: `NoneSkill` for a plain ball. The skills that the player has won or got from
    /// buffs are spread evenly over the balls. If there are more skills than balls, only the first ball gets one.
    std::vector<SkillType> GetFinalSkillList() const;

    void OnCreated() override;
    void OnDisabled() override;

private:
    void OnRoundEnd();
    void OnKill(HitContext& hit, bool) { TellAll(StatisticsType::Kill, hit); }
    void OnCombo(HitContext& hit) { TellAll(StatisticsType::Combo, hit); }
    void TellAll(StatisticsType event, HitContext& hit);
    void KeepOnly(const std::vector<BuffRef>& kept);

    std::vector<BuffRef> allRogueBuffs_, currentAllBuffs_;
    std::vector<BuffRef> initialBaseBuffs_;  ///< permanent buffs with which the next level of `GameMode::EndlessMode` starts
    std::map<const RogueBuffAsset*, int> endLayers_;  ///< for each buff with a time limit: the number of the row of new bricks at which it ends
};

}  // namespace Vantorel::Rogue
