// The rogue buffs of a run: which are in effect, for how long, and what they have changed. Buffs that the player picks live in the buff
// manager; these are the assets of "Data/Rogue", a level's own, and what a won level grants.
#pragma once

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "combat/RogueConfig.h"
#include "core/Singleton.h"

namespace Vantorel::Rogue {

class RogueManager : public Singleton<RogueManager> {
public:
    /// Battle start.
    void Init();
    /// The run moves on to its next level: only the character's buffs go with it.
    void NextLevelInherit();

    /// What may come in this battle: a folder's buffs, or those named.
    void LoadRogueAsset(const std::string& folder);
    void LoadRogueAsset(const std::vector<std::string>& paths);

    /// A buff in effect is not added again, one that is not does not go.
    void AddBuff(const BuffRef& buff);
    void RemoveBuff(const BuffRef& buff);
    bool ContainBuff(const BuffRef& buff) const { return std::ranges::count(currentAllBuffs_, buff) > 0; }
    /// Its conditions hold, and it is not there yet.
    bool CheckCanUse(const BuffRef& buff) const;
    /// By weight, among those that may come and are not chosen yet.
    std::optional<BuffSelectResult> SelectOne(const std::vector<BuffSelectResult>& buffs, const std::vector<BuffSelectResult>& chosen) const;
    const std::vector<BuffRef>& AllRogueBuffs() const { return allRogueBuffs_; }

    // --- What the buffs change ---
    SpecialFlags specialBuff;
    std::vector<const SkillWithElementBuff*> currentSkillWithElement;
    std::vector<BaseAddDamageBuff*> damageBuffs;
    std::vector<SkillType> currentSkills;
    std::array<int, 6> skillAddCnt{};  ///< by skill
    int ballAddCnt = 0, shootSpecialIntervalReduce = 0;
    float ballMulCnt = 0;

    int shootBallCnt() const;
    int shootSpecialInterval() const;
    /// What the damage buffs whose conditions hold give to the hit.
    struct DamageBuffFinal {
        float baseAdd = 0, criticalDamage = 0, healthPercent = 0, killRate = 0;
    };
    DamageBuffFinal FinalBuff(const HitContext& hit) const;
    /// The skill of each ball of the next volley: charges in turn, evenly spread.
    std::vector<SkillType> GetFinalSkillList() const;

    void OnCreated() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void Subscribe(bool isOn);
    void OnRoundEnd();
    void OnKill(HitContext& hit, bool) { TellAll(StatisticsType::Kill, hit); }
    void OnCombo(HitContext& hit) { TellAll(StatisticsType::Combo, hit); }
    void TellAll(StatisticsType event, HitContext& hit);
    void KeepOnly(const std::vector<BuffRef>& kept);

    std::vector<BuffRef> allRogueBuffs_, currentAllBuffs_;
    std::vector<BuffRef> initialBaseBuffs_;  ///< of the next level
    std::map<const RogueBuffAsset*, int> endLayers_;  ///< of those with a time limit
};

}  // namespace Vantorel::Rogue
