#include "battle/combat/BuffManager.h"

#include <algorithm>

#include "archive/CharacterManager.h"
#include "battle/Character.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffKinds.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"
#include "core/data/DisplayTexts.h"
#include "engine/base/Text.h"
#include "engine/system/Probe.h"

namespace Vantorel {

REGISTER_COMPONENT(BuffManager)

AT_START = engine::RegisterProbe("attack",
                                 [] { return DataManager::buffRT ? engine::ToFixed(ShownHitPoints(DataManager::buffRT->atk), 0) : std::string(); });

void BuffManager::OnCreated() {
    Singleton::OnCreated();
    auto* statistics = StatisticsManager::Instance();
    statistics->OnDamage.Add(this, &BuffManager::OnDamage);
    statistics->OnBrickKill.Add(this, &BuffManager::OnBrickKill);
    statistics->OnCollectProps.Add(this, &BuffManager::OnCollectProps);
    statistics->OnSkill.Add(this, &BuffManager::OnSkill);
    statistics->OnElement.Add(this, &BuffManager::OnElement);
    statistics->OnDamageCrit.Add(this, &BuffManager::OnCrit);
    statistics->OnShieldBreak.Add(this, &BuffManager::OnShieldBroken);
    statistics->OnAccelerat.Add(this, &BuffManager::OnAccelerat);
    statistics->OnEnergyFull.Add(this, &BuffManager::OnEnergyFull);
    statistics->OnNiceCombo.Add(this, &BuffManager::OnNiceCombo);
    statistics->OnEvolution.Add(this, &BuffManager::OnEvolution);
    statistics->OnSelectBuff.Add(this, &BuffManager::OnSelectBuff);
    GameManager::Instance()->OnRoundEnd.Add(this, &BuffManager::OnRoundEnd);
}

static bool IsPicked(const BuffData& data) { return Any(data.entity()->owner & (OwnerGroup::LevelChoose | OwnerGroup::LevelEndless)); }

void BuffManager::Init(const GameData* saved) {
    pool_ = nullptr;
    // The callbacks may outlive this manager for a moment: then hits get no bonus, and all balls are plain.
    engine::Ref<BuffManager> self(this);
    BrickManager::Instance()->getFinalDamage = [self](HitContext& hit) { return self ? self->GetFinalDamage(hit) : DamageGroup(); };
    BallManager::Instance()->getFinalBalls = [self](int count, std::vector<BallManager::BallComponents>& queue) {
        self ? self->GetFinalBalls(count, queue) : queue.assign(static_cast<size_t>(count), {});
    };

    CharacterManager::Refresh();
    globalGroup_ = std::make_shared<GlobalGroup>(CharacterManager::currentGlobalGroup());
    DataManager::buffRT = globalGroup_;
    curAllBuffs_ = {};
    byTrigger_ = {};
    tagLevel_.clear();
    executors_.clear();
    auto give = [&](const BuffData& buff) {
        if (!saved || std::ranges::count(saved->buffs, buff.id, &BuffData::id) == 0) AddBuff(buff);  // else it is added below, with the saved ones
    };
    for (const auto& [id, buff] : CharacterManager::currentCharacterBuffs()) give(buff);
    for (const BuffData& buff : LevelManager::Instance()->CurBuffEntrys(saved)) give(buff);
    if (saved)
        for (const BuffData& buff : saved->buffs)
            for (int time = 0; time < buff.count; ++time) AddBuff({buff.id, buff.level, 1});
}

// --- Adding and removing ---

static const GloabalBuffInst* GlobalOf(const BuffTemplateInst& inst) {
    return inst.triggerType == TriggerType::Once ? dynamic_cast<const GloabalBuffInst*>(&inst) : nullptr;
}

void BuffManager::AddBuff(const BuffData& data) {
    const BuffTemplateInst* inst = data.inst();
    if (!inst) return;
    curAllBuffs_.AddBuff(data);
    ChangeTags(data, 1);
    if (auto* conditional = dynamic_cast<const ConditionalBuffInst*>(inst)) executors_[{data.id, data.level}].Init(conditional->rule);
    byTrigger_[static_cast<size_t>(inst->triggerType)].AddBuff(data);
    if (auto* global = GlobalOf(*inst)) globalGroup_->Add(global->group);
}

void BuffManager::RemoveBuff(const BuffData& data) {
    const BuffTemplateInst* inst = data.inst();
    if (!inst) return;
    curAllBuffs_.RemoveBuff(data);
    ChangeTags(data, -1);
    byTrigger_[static_cast<size_t>(inst->triggerType)].RemoveBuff(data);
    if (auto* global = GlobalOf(*inst)) globalGroup_->Minus(global->group);
}

void BuffManager::UpgradeBuff(const BuffData& data) {
    const BuffData* found = curAllBuffs_.Find(data.id);
    if (!found) return;
    BuffData held = *found;
    RemoveBuff(held);
    AddBuff(held.Upgrade(1));
}

void BuffManager::Pick(BuffData taken) {
    taken.count = 1;
    StatisticsManager::Instance()->TriggerSelectBuff(taken);  // before it is added: a buff must not react to its own pick
    AddBuff(taken);
    BallManager::Instance()->RefreshBall();
    ++LevelManager::Instance()->SubLevelConfig().run.buffSelectCntRT;
    auto* game = GameManager::Instance();
    game->SetChooseSkillCount(game->ChooseSkillCount() - 1);
}

std::vector<BuffData> BuffManager::PickedBuffs() const {
    std::vector<BuffData> picked;
    for (const auto& [id, buff] : curAllBuffs_)
        if (IsPicked(buff)) picked.push_back(buff);
    return picked;
}

void BuffManager::ChangeTags(const BuffData& data, int sign) {
    constexpr int EPIC = 100;
    // The character may have the same buff from the circuit board. Such a buff begins no line.
    if (!IsPicked(data) || CharacterManager::currentCharacterBuffs().Find(data.id)) return;
    int contribution = data.entity()->rarity == Rarity::Epic ? EPIC : data.level + 1;
    for (Classify tag : BuffUtils::AllTags())
        if (Any(data.allTags() & tag)) tagLevel_[tag] += sign * contribution;
}

int BuffManager::TagLevel(Classify tag) const {
    auto found = tagLevel_.find(tag);
    return found == tagLevel_.end() ? 0 : found->second;
}

// --- Acting ---

bool BuffManager::TryTrigger(const BuffData& buff, const ConditionalBuffInst& inst, const HitContext* hit) {
    return inst.IsMet(hit) && executors_[{buff.id, buff.level}].TryTrigger();
}

void BuffManager::OnTrigger(TriggerType trigger, HitContext* hit) {
    auto held = byTrigger_[static_cast<size_t>(trigger)];  // an action may add buffs: they act from the next trigger on
    for (const auto& [id, buff] : held)
        if (auto* action = dynamic_cast<const ConditionActionBuffInst*>(buff.inst()); action && TryTrigger(buff, *action, hit)) action->Play(hit);
}

void BuffManager::OnTriggerSkill(SkillType skill, ElementType element, HitContext* hit) {
    auto held = byTrigger_[static_cast<size_t>(TriggerType::SkillOrElement)];
    for (const auto& [id, buff] : held)
        if (auto* action = dynamic_cast<const ConditionActionBuffInst*>(buff.inst()))
            if (action->triggerSkill == skill && action->triggerElement == element && TryTrigger(buff, *action, hit)) action->Play(hit);
}

void BuffManager::OnDamage(HitContext& hit, float) { OnTrigger(TriggerType::Hit, &hit); }

void BuffManager::OnBrickKill(HitContext& hit, bool) {
    OnTrigger(TriggerType::BrickKill, &hit);
    OnTrigger(TriggerType::BrickKillOrCollectProp, &hit);
}

void BuffManager::OnCollectProps(BaseBrick& prop) {
    OnTrigger(TriggerType::CollectProp, nullptr);
    HitContext collected;
    collected.brick = &prop;
    OnTrigger(TriggerType::BrickKillOrCollectProp, &collected);
}

void BuffManager::OnRoundEnd() {
    OnTrigger(TriggerType::RoundEnd, nullptr);
    RefreshRandom();
}

void BuffManager::RefreshRandom() {
    for (auto& [key, executor] : executors_)
        if (executor.rule.roundRefresh) executor.ResetWithoutPRD();  // a chance that starts low in each round would be far below the shown one
}

// --- Damage and balls ---

DamageGroup BuffManager::GetFinalDamage(HitContext& hit) {
    DamageGroup damage;
    for (const auto& [id, buff] : byTrigger_[static_cast<size_t>(TriggerType::HitDamage)])
        if (auto* inst = dynamic_cast<const HitDamageBuffInst*>(buff.inst()); inst && TryTrigger(buff, *inst, &hit))
            damage.Add(inst->group.Mul(inst->addition.Get(&hit)));
    DefaultDamageRule(damage, hit);
    return damage;
}

void BuffManager::DefaultDamageRule(DamageGroup& damage, const HitContext& hit) const {
    damage.playerAtk = globalGroup_->atk;
    damage.crit += globalGroup_->critDamage;
    damage.rate += globalGroup_->critRate;
    bool isBoss = hit.brick && hit.brick->isBoss();
    if (Character::Instance()->IsEvolutionState() && !isBoss) damage.playerAtk *= 1 + globalGroup_->damageOnSkill;
}

void BuffManager::GetFinalBalls(int count, std::vector<BallManager::BallComponents>& balls) {
    balls.clear();
    for (const auto& [id, buff] : byTrigger_[static_cast<size_t>(TriggerType::AddBall)])
        if (auto* inst = dynamic_cast<const AddBallBuffInst*>(buff.inst())) inst->AddBall(count, balls);
    Utils::RandomList(balls);
    size_t own = balls.size();  // index of the first ball of the player's own: plain ones, and those with a skill that he has collected
    balls.resize(own + static_cast<size_t>(std::max(count, 0)));
    const auto& collected = BallManager::Instance()->CollectSkillCnt();
    for (auto skill = static_cast<size_t>(SkillType::Start); skill < collected.size(); ++skill)
        for (int left = collected[skill]; left > 0 && own < balls.size(); --left) balls[own++].skillType = static_cast<SkillType>(skill);
    Utils::RandomList(balls, 1);  // all but the first: if buffs have added balls, one of these flies first
}

void BuffManager::InitRandomRule(const Buff::RogueRandomConfig& config) { pool_ = std::make_unique<Buff::RogueBuffPool>(config, *this); }

}  // namespace Vantorel
