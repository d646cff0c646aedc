// The buffs of one battle: those of the character, those of the level, and those that the player picks.
//
// There are four kinds: see BuffKinds.h. Global buffs change the battle's modifiers as long as the player has them. Every hit asks the hit-damage
// buffs, and every volley the add-ball buffs. Buffs with actions react to the signals of `StatisticsManager`.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "battle/BallManager.h"
#include "combat/DamageCalculator.h"
#include "combat/RogueBuffPool.h"
#include "core/Singleton.h"
#include "core/data/BuffTable.h"

namespace Vantorel {

struct ConditionalBuffInst;
struct GameData;

class BuffManager : public Singleton<BuffManager> {
public:
    /// Called when a battle starts and when the teaching ends: only the buffs of character and level remain. `saved`: adds those of a battle that
    /// is continued.
    void Init(const GameData* saved = nullptr);

    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    void UpgradeBuff(const BuffData& data);
    void AddOrUpgradeBuff(const BuffData& data) { curAllBuffs_.Find(data.id) ? UpgradeBuff(data) : AddBuff(data); }
    const BuffDict& CurAllBuffs() const { return curAllBuffs_; }
    std::vector<BuffData> PickedBuffs() const;
    /// Returns how far the player has got with a tag: grows with each picked buff that has it; 0: none.
    int TagLevel(Classify tag) const;
    const GlobalGroup& Global() const { return *globalGroup_; }

    /// Returns what all buffs add to the damage of this hit.
    DamageGroup GetFinalDamage(HitContext& hit);
    /// Fills the queue of a volley: `count` balls of the player, and those that buffs add.
    void GetFinalBalls(int count, std::vector<BallManager::BallComponents>& balls);

    // --- The choice of a buff ---
    /// Sets the configuration from which `SelectBuff` draws.
    void InitRandomRule(const Buff::RogueRandomConfig& config);
    /// Gives the player the buff that he has chosen, and uses up one of his picks.
    void Pick(BuffData taken);
    std::vector<BuffData> SelectBuff() { return pool_ ? pool_->Select() : std::vector<BuffData>(); }

    void OnDestroyed() override;

private:
    void Subscribe(bool isOn);
    void OnTrigger(TriggerType trigger, HitContext* hit);
    void OnTriggerSkill(SkillType skill, ElementType element, HitContext* hit);
    /// Whether the buff acts on this hit. Asks the condition first, so that a hit that it refuses does not use up the rule.
    bool TryTrigger(const BuffData& buff, const ConditionalBuffInst& inst, const HitContext* hit);
    void RefreshRandom();
    void ChangeTags(const BuffData& data, int sign);
    void DefaultDamageRule(DamageGroup& damage, const HitContext& hit) const;

    // Listeners of `StatisticsManager`, and of the round's end.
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
    std::map<std::pair<int, int>, RandomExecutor> executors_;  ///< by the buff's id and level
    std::unique_ptr<Buff::RogueBuffPool> pool_;
};

}  // namespace Vantorel
