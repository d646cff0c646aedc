#include "battle/combat/RogueManager.h"

#include <algorithm>
#include <cmath>

#include "battle/BallManager.h"
#include "battle/GameManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/LevelManager.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"

namespace Vantorel::Rogue {

REGISTER_COMPONENT(RogueManager)

// --- Life cycle ---

void RogueManager::OnCreated() {
    Singleton::OnCreated();
    LoadRogueAsset("Data/Rogue");  // before the battle starts: a level's own list replaces it
    auto* statistics = StatisticsManager::Instance();
    statistics->OnRoundEnd.Add(this, &RogueManager::OnRoundEnd);
    statistics->OnBrickKill.Add(this, &RogueManager::OnKill);
    statistics->OnComboAdd.Add(this, &RogueManager::OnCombo);
}

void RogueManager::OnDisabled() { KeepOnly({}); }

void RogueManager::Init() {
    std::vector<BuffRef> ofCharacter;
    std::ranges::copy_if(currentAllBuffs_, std::back_inserter(ofCharacter),
                         [](const BuffRef& buff) { return buff->buff->buffType == RogueBuffType::PermanentBuff; });
    if (LevelManager::Instance()->IsInSubLevel()) KeepOnly(ofCharacter);
    if (GameManager::Instance()->gameMode != GameMode::EndlessMode) return;
    KeepOnly(initialBaseBuffs_);
    for (const BuffRef& buff : std::vector(initialBaseBuffs_)) AddBuff(buff);
}

void RogueManager::NextLevelInherit() {
    initialBaseBuffs_.clear();
    for (const BuffRef& buff : currentAllBuffs_)
        if (buff->buff->buffType == RogueBuffType::PermanentBuff) initialBaseBuffs_.push_back(buff);
}

void RogueManager::LoadRogueAsset(const std::string& folder) {
    allRogueBuffs_.clear();
    for (RogueBuffAsset* asset : engine::LoadFolder<RogueBuffAsset>(folder)) allRogueBuffs_.emplace_back(asset);
}

void RogueManager::LoadRogueAsset(const std::vector<std::string>& paths) {
    allRogueBuffs_.clear();
    for (const std::string& path : paths)
        if (auto* asset = engine::Load<RogueBuffAsset>(path)) allRogueBuffs_.emplace_back(asset);
}

// --- Adding and removing ---

void RogueManager::AddBuff(const BuffRef& buff) {
    if (!buff || !buff->buff || ContainBuff(buff)) return;
    currentAllBuffs_.push_back(buff);
    BaseRogueBuff& record = *buff->buff;
    if (record.buffType == RogueBuffType::TimeLimitBuff) endLayers_[buff.Get()] = record.limitRound + LevelManager::Instance()->curLayerCount;
    record.AddBuff(*this);
}

void RogueManager::RemoveBuff(const BuffRef& buff) {
    if (!ContainBuff(buff)) return;
    BuffRef removed = buff;  // a copy, as the caller's may lie in the list
    std::erase(currentAllBuffs_, removed);
    endLayers_.erase(removed.Get());
    removed->buff->RemoveBuff(*this);
}

void RogueManager::KeepOnly(const std::vector<BuffRef>& kept) {
    for (const BuffRef& buff : std::vector(currentAllBuffs_))
        if (std::ranges::count(kept, buff) == 0) RemoveBuff(buff);
}

void RogueManager::TellAll(StatisticsType event, HitContext& hit) {
    for (const BuffRef& buff : std::vector(currentAllBuffs_)) buff->buff->OnHitEvent(event, hit);
}

void RogueManager::OnRoundEnd() {
    for (const BuffRef& buff : std::vector(currentAllBuffs_)) {
        buff->buff->RoundEnd();
        auto end = endLayers_.find(buff.Get());
        if (end != endLayers_.end() && end->second <= LevelManager::Instance()->curLayerCount) RemoveBuff(buff);
    }
}

bool RogueManager::CheckCanUse(const BuffRef& buff) const {
    const BaseRogueBuff& record = *buff->buff;
    if (std::ranges::count(currentAllBuffs_, record.ID, [](const BuffRef& held) { return held->buff->ID; }) > 0) return false;
    auto isHeld = [this](const BuffRef& needed) { return ContainBuff(needed); };
    if (record.preSkill.empty()) return true;
    return record.isAnd ? std::ranges::all_of(record.preSkill, isHeld) : std::ranges::any_of(record.preSkill, isHeld);
}

std::optional<BuffSelectResult> RogueManager::SelectOne(const std::vector<BuffSelectResult>& buffs,
                                                        const std::vector<BuffSelectResult>& chosen) const {
    std::vector<BuffSelectResult> candidates;
    std::vector<float> weights;
    for (const BuffSelectResult& offer : buffs) {
        BuffRef buff = offer.buffData();
        auto isSame = [&](const BuffSelectResult& other) { return other.skillID == offer.skillID || other.buffData() == buff; };
        if (!buff || !buff->buff || !CheckCanUse(buff) || std::ranges::any_of(chosen, isSame)) continue;
        candidates.push_back(offer);
        weights.push_back(offer.weight);
    }
    if (candidates.empty()) return std::nullopt;
    return *Utils::RandomSelect(candidates, weights);
}

// --- The sum of all buffs ---

int RogueManager::shootBallCnt() const {
    return static_cast<int>(std::ceil((ballMulCnt + 1) * static_cast<float>(BallManager::Instance()->CurrentBallCount() + ballAddCnt)));
}

int RogueManager::shootSpecialInterval() const { return std::max(DataManager::global().skillInterval - shootSpecialIntervalReduce, 1); }

RogueManager::DamageBuffFinal RogueManager::FinalBuff(const HitContext& hit) const {
    constexpr int MOST_BALLS = 50, MOST_COMBO = 500, MOST_KILLS = 10, MOST_TENTHS = 150;
    DamageBuff sum;
    for (BaseAddDamageBuff* buff : damageBuffs)
        if (buff->ConditionTrue(hit)) sum += buff->buff;
    const BallManager& balls = *BallManager::Instance();
    const BrickManager& field = *BrickManager::Instance();
    int around = hit.brick ? static_cast<int>(field.SelectSurroundBrick(*hit.brick).size()) : 0;
    int tenths = static_cast<int>(std::ceil(10 * (static_cast<float>(engine::Time::Real()) - balls.ShootTime())));
    auto value = [&](const ValueMaker& maker) {
        return maker.GetValue(shootBallCnt(), std::min(balls.CatchBallCount(), MOST_BALLS), around,
                              std::min(GameManager::Instance()->CurrentCombo(), MOST_COMBO), std::min(field.destroyCount, MOST_KILLS),
                              std::min(tenths, MOST_TENTHS));
    };
    return {value(sum.baseAdd), value(sum.criticalDamage), value(sum.healthPercent), value(sum.killRate)};
}

std::vector<SkillType> RogueManager::GetFinalSkillList() const {
    constexpr size_t FIRST = static_cast<size_t>(SkillType::Start), KINDS = static_cast<size_t>(SkillType::End) - FIRST;
    std::array<int, FIRST + KINDS> charges{};
    int sum = 0, balls = shootBallCnt();
    for (size_t skill = FIRST; skill < FIRST + KINDS; ++skill)
        sum += charges[skill] = skillAddCnt[skill] + BallManager::Instance()->CollectSkillCnt()[skill];
    int interval = sum > 0 ? std::max(balls / sum, 1) : 1;
    bool isCrowded = sum > balls;  // then only the first ball carries one
    std::vector<SkillType> skills;
    for (size_t next = 0; static_cast<int>(skills.size()) < balls;) {
        int ball = static_cast<int>(skills.size());
        if (sum < 1 || ball % interval != 0 || (isCrowded && ball > 0)) {
            skills.push_back(SkillType::NoneSkill);
            continue;
        }
        while (charges[FIRST + next % KINDS] < 1) ++next;
        size_t skill = FIRST + next++ % KINDS;
        --charges[skill];
        --sum;
        skills.push_back(static_cast<SkillType>(skill));
    }
    return skills;
}

}  // namespace Vantorel::Rogue
