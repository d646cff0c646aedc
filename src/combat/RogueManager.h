// The rogue buffs of a battle: which are in effect, for how long, and what they change. They come from "Data/Rogue", from the level itself, or as
// the reward of a level. The buffs that the player picks are others: see BuffManager.h.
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
    /// Called when a battle starts. Authored levels keep only the permanent buffs, the endless mode only those that `NextLevelInherit` has kept.
    void Init();
    /// Called before the next level of a run: keeps the permanent buffs for it. All others end with the level.
    void NextLevelInherit();

    /// Sets the buffs that may come in this battle: all in a folder, or those with the given paths.
    void LoadRogueAsset(const std::string& folder);
    void LoadRogueAsset(const std::vector<std::string>& paths);

    /// `AddBuff` is a no-op if the buff is in effect already, `RemoveBuff` if it isn't.
    void AddBuff(const BuffRef& buff);
    void RemoveBuff(const BuffRef& buff);
    bool ContainBuff(const BuffRef& buff) const { return std::ranges::count(currentAllBuffs_, buff) > 0; }
    /// Returns whether the buff can be added: the buffs that it needs are in effect, and no buff with the same id is.
    bool CheckCanUse(const BuffRef& buff) const;
    /// Draws one of `buffs` at random, by weight, among those that can be added and are not in `chosen`. Nothing if there is none.
    std::optional<BuffSelectResult> SelectOne(const std::vector<BuffSelectResult>& buffs, const std::vector<BuffSelectResult>& chosen) const;
    const std::vector<BuffRef>& AllRogueBuffs() const { return allRogueBuffs_; }

    // --- What the buffs change ---
    SpecialFlags specialBuff;
    std::vector<const SkillWithElementBuff*> currentSkillWithElement;
    std::vector<BaseAddDamageBuff*> damageBuffs;
    std::vector<SkillType> currentSkills;
    std::array<int, 6> skillAddCnt{};  ///< extra balls with each skill, by `SkillType`
    int ballAddCnt = 0, shootSpecialIntervalReduce = 0;
    float ballMulCnt = 0;

    int shootBallCnt() const;
    int shootSpecialInterval() const;
    /// What all damage buffs together add to a hit, counting only those whose condition is true for it.
    struct DamageBuffFinal {
        float baseAdd = 0, criticalDamage = 0, healthPercent = 0, killRate = 0;
    };
    DamageBuffFinal FinalBuff(const HitContext& hit) const;
    /// Returns the skill of each ball of the next volley: the skills take turns, and are spread evenly over the balls.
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
    std::vector<BuffRef> initialBaseBuffs_;  ///< permanent buffs that the player keeps in the next level
    std::map<const RogueBuffAsset*, int> endLayers_;  ///< by buff with a time limit: the layer of bricks at which it ends
};

}  // namespace Vantorel::Rogue
