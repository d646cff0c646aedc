// Which buffs a pick offers: up to three, from lines that the player has not begun, follows, or has completed.
#pragma once

#include <map>
#include <vector>

#include "core/data/BuffTable.h"
#include "core/data/TriggerRule.h"
#include "engine/scene/Assets.h"

namespace Vantorel {
class BuffManager;
}

namespace Vantorel::Buff {

struct RogueRandomConfig : engine::DataAsset {
    RandomRule UpgradeRate, GoldRate, GoldAgainRate;  ///< of a further pick from a started line, of an epic, of one after an epic
    RandomRule RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend;  ///< that an offer comes a level higher
    int RecommendWeight = 0;
    Classify Recommend = Classify::None, Ignore = Classify::None;
    OwnerGroup Owner = OwnerGroup::None;
    using Candidates = std::map<Rarity, std::vector<BuffData>>;
    /// Every buff that may ever be offered, at its first level.
    Candidates AllCandidates() const;
    int GetRecommendWeight(const BuffData& buff) const;
    /// Writes them to the log, with their weights: for designers.
    void Log() const;

    FIELDS(UpgradeRate, GoldRate, GoldAgainRate, RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend, RecommendWeight, Recommend, Ignore,
           Owner)
};

class RogueBuffPool {
public:
    RogueBuffPool(const RogueRandomConfig& config, const BuffManager& run);

    /// Up to three, distinct, in any order.
    std::vector<BuffData> Select();
    /// False when nothing is left to select.
    bool HasOffer();

private:
    static constexpr size_t OFFER = 3;
    /// Candidates of one rarity whose line stands between two levels.
    struct Group {
        Rarity rarity;
        int lowest, highest;
        bool mustContinueLine = false;
    };
    static const Group NEW_LINE, STARTED, RARE, EPIC, BEHIND_EPIC, RARE_BEHIND_EPIC, EPIC_BEHIND_EPIC;

    void Update();
    bool CanUseBuff(const BuffData& buff) const;
    bool isUpgrade(const BuffData& buff) const;
    int MainTagLevel(const BuffData& buff) const;
    std::vector<BuffData*> Candidates(const Group& group);
    /// By weight; null when the group is empty.
    BuffData* Draw(const Group& group);
    void Add(BuffData* buff);
    void DrawBehindEpic();
    void RaiseSome();

    const RogueRandomConfig& config_;
    const BuffManager& run_;
    RogueRandomConfig::Candidates canUseBuffs_;
    std::vector<BuffData*> offer_;
    RandomExecutor upgrade_, gold_, goldAgain_, raise_, raiseOnMainTag_, raiseOnRecommend_;
};

}  // namespace Vantorel::Buff
