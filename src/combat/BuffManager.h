// The buffs of one battle: those of the character, of the level, and those that the player picks; and the moments in which they act.
//
// Global buffs change the run's modifiers while they are held. Hit-damage and add-ball buffs are asked by every hit and every volley. Actions
// follow what the statistics report.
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
    /// Battle start, and the end of the teaching: only the buffs of character and level remain.
    void Init(const GameData* left = nullptr);

    void AddBuff(const BuffData& data);
    void RemoveBuff(const BuffData& data);
    void UpgradeBuff(const BuffData& data);
    void AddOrUpgradeBuff(const BuffData& data) { curAllBuffs_.Find(data.id) ? UpgradeBuff(data) : AddBuff(data); }
    const BuffDict& CurAllBuffs() const { return curAllBuffs_; }
    std::vector<BuffData> PickedBuffs() const;
    /// Grows with every picked buff that carries the tag.
    int TagLevel(Classify tag) const;
    const GlobalGroup& Global() const { return *globalGroup_; }

    DamageGroup GetFinalDamage(HitContext& hit);
    void GetFinalBalls(int count, std::vector<BallManager::BallComponents>& balls);

    // --- The choice of a buff ---
    void InitRandomRule(const Buff::RogueRandomConfig& config);
    /// Takes one of them: the player is owed one less.
    void Pick(BuffData taken);
    std::vector<BuffData> SelectBuff() { return pool_ ? pool_->Select() : std::vector<BuffData>(); }

    void OnDestroyed() override;

private:
    void Subscribe(bool isOn);
    void OnTrigger(TriggerType trigger, HitContext* hit);
    void OnTriggerSkill(SkillType skill, ElementType element, HitContext* hit);
    /// Condition first: a refused hit does not use up the rule.
    bool Acts(const BuffData& buff, const ConditionalBuffInst& inst, const HitContext* hit);
    void RefreshRandom();
    void ChangeTags(const BuffData& data, int sign);
    void DefaultDamageRule(DamageGroup& damage, const HitContext& hit) const;

    // What the statistics report.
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
    std::map<std::pair<int, int>, RandomExecutor> executors_;  ///< by buff and level
    std::unique_ptr<Buff::RogueBuffPool> pool_;
};

}  // namespace Vantorel
