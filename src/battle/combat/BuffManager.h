// The buffs of one battle. The character and the level bring some, and the player picks others.
//
// There are four kinds of buffs (see BuffKinds.h):
// - Global buffs change the modifiers of the whole battle (`GlobalGroup`), such as the attack.
// - Hit-damage buffs add to the damage of hits.
// - Add-ball buffs add balls to volleys.
// - Action buffs do something when an event happens. For example, they create a ball when a brick is killed.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "battle/BallManager.h"
#include "battle/combat/DamageCalculator.h"
#include "battle/combat/RogueBuffPool.h"
#include "core/Singleton.h"
#include "core/data/BuffTable.h"

namespace Vantorel {

struct ConditionalBuffInst;
struct GameData;

class BuffManager : public Singleton<BuffManager> {
public:
    /// Called when a battle starts and when the tutorial ends: starts anew with the buffs of the character and of the level. `saved`: the battle
    /// that is continued, whose buffs are added; null: a new battle.
    void Init(const GameData* saved = nullptr);

    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    void UpgradeBuff(const BuffData& data);
    void AddOrUpgradeBuff(const BuffData& data) { curAllBuffs_.Find(data.id) ? UpgradeBuff(data) : AddBuff(data); }
    const BuffDict& CurAllBuffs() const { return curAllBuffs_; }
    std::vector<BuffData> PickedBuffs() const;
    /// Returns how far the player has got in a single tag: the sum of all buffs with this tag that he has picked. An epic buff counts 100, any other
    /// buff its level + 1.
    int TagLevel(Classify tag) const;
    const GlobalGroup& Global() const { return *globalGroup_; }

    /// Returns the damage modifiers for this hit: what buffs add, the player's attack, and the chance and damage of critical hits. Call it only once
    /// for each hit, because some buffs act at random or only a limited number of times.
    DamageGroup GetFinalDamage(HitContext& hit);
    /// Fills `balls` with the balls of the next volley: `count` balls of the player's own, and those that buffs add.
    void GetFinalBalls(int count, std::vector<BallManager::BallComponents>& balls);

    // --- The choice of a buff ---
    /// Sets the rules by which `SelectBuff` picks the offered buffs at random.
    void InitRandomRule(const Buff::RogueRandomConfig& config);
    /// Gives the player the buff that he has picked, and uses up one of his picks.
    void Pick(BuffData taken);
    std::vector<BuffData> SelectBuff() { return pool_ ? pool_->Select() : std::vector<BuffData>(); }

    void OnCreated() override;

private:
    void OnTrigger(TriggerType trigger, HitContext* hit);
    void OnTriggerSkill(SkillType skill, ElementType element, HitContext* hit);
    /// Decides whether the buff acts now: its condition must be true, and then chance decides. Call it only once for each event, because the buff may
    /// be limited to a number of uses.
    bool TryTrigger(const BuffData& buff, const ConditionalBuffInst& inst, const HitContext* hit);
    void RefreshRandom();
    void ChangeTags(const BuffData& data, int sign);
    void DefaultDamageRule(DamageGroup& damage, const HitContext& hit) const;

    // --- Listeners of the signals of `StatisticsManager`, and of `GameManager::OnRoundEnd` ---
    void OnDamage(HitContext& hit, float);
    void OnBrickKill(HitContext& hit, bool);
    void OnCollectProps(BaseBrick& prop);
    void OnSkill(HitContext* hit, SkillType skill, bool) { OnTriggerSkill(skill, ElementType::None, hit); }
    void OnElement(HitContext* hit, ElementType element, bool) { OnTriggerSkill(SkillType::NoneSkill, element, hit); }
    void OnCrit(HitContext& hit) { OnTrigger(TriggerType::OnCrit, &hit); }
    void OnShieldBroken(HitContext& hit) { OnTrigger(TriggerType::OnShieldBroken, &hit); }
    void OnAccelerat() { OnTrigger(TriggerType::StartAccelerat, nullptr); }
    void OnEnergyFull() { OnTrigger(TriggerType::EnergyFull, nullptr); }
    void OnNiceCombo(int) { OnTrigger(TriggerType::StartNiceCombo, nullptr); }
    void OnEvolution(CharacterSkill) { OnTrigger(TriggerType::OnEvolution, nullptr); }
    void OnSelectBuff(const BuffData&) { OnTrigger(TriggerType::OnSelectBuff, nullptr); }
    void OnRoundEnd();

    BuffDict curAllBuffs_;
    std::array<BuffDict, static_cast<size_t>(TriggerType::End)> byTrigger_;
    std::shared_ptr<GlobalGroup> globalGroup_ = std::make_shared<GlobalGroup>();
    std::map<Classify, int> tagLevel_;
    /// Decide at random whether a buff acts, and count its uses. The key contains the buff's id and level.
    std::map<std::pair<int, int>, RandomExecutor> executors_;
    std::unique_ptr<Buff::RogueBuffPool> pool_;
};

}  // namespace Vantorel
