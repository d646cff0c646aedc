// The buffs of one battle: those of the character, those of the level, and those that the player picks.
//
// There are four kinds: see BuffKinds.h. Global buffs change the modifiers of the battle (`GlobalGroup`) as long as the player has them. Every hit
// asks the hit-damage buffs, and every volley the add-ball buffs. Buffs with actions react to the signals of `StatisticsManager`.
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
    /// Called when a battle starts and when the tutorial ends: removes all buffs except those of the character and of the level. `saved`: the
    /// snapshot of a battle that is continued, whose buffs are added; else null.
    void Init(const GameData* saved = nullptr);

    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    void UpgradeBuff(const BuffData& data);
    void AddOrUpgradeBuff(const BuffData& data) { curAllBuffs_.Find(data.id) ? UpgradeBuff(data) : AddBuff(data); }
    const BuffDict& CurAllBuffs() const { return curAllBuffs_; }
    std::vector<BuffData> PickedBuffs() const;
    /// Returns the player's level in a tag; 0 if he has picked no buff with it. Each picked buff adds its own level + 1, and an epic one adds 100.
    int TagLevel(Classify tag) const;
    const GlobalGroup& Global() const { return *globalGroup_; }

    /// Returns the damage modifiers for this hit: what buffs add, the player's attack, and the chance and damage of critical hits.
    DamageGroup GetFinalDamage(HitContext& hit);
    /// Fills `balls` with the balls of the next volley: `count` balls of the player's own, and those that buffs add.
    void GetFinalBalls(int count, std::vector<BallManager::BallComponents>& balls);

    // --- The choice of a buff ---
    /// Sets the rules by which `SelectBuff` draws buffs to offer.
    void InitRandomRule(const Buff::RogueRandomConfig& config);
    /// Gives the player the buff that he has picked, and uses up one of his picks.
    void Pick(BuffData taken);
    std::vector<BuffData> SelectBuff() { return pool_ ? pool_->Select() : std::vector<BuffData>(); }

    void OnDestroyed() override;

private:
    void Subscribe(bool isOn);
    void OnTrigger(TriggerType trigger, HitContext* hit);
    void OnTriggerSkill(SkillType skill, ElementType element, HitContext* hit);
    /// Returns whether the buff acts on this hit. If the buff's condition is true, this counts as an attempt of its random rule.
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
    std::map<std::pair<int, int>, RandomExecutor> executors_;  ///< random rule of each buff with its state, by the buff's id and level
    std::unique_ptr<Buff::RogueBuffPool> pool_;
};

}  // namespace Vantorel
