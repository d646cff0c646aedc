// Draws the buffs that are offered for a pick: up to three. A line is made of all buffs with the same main tag. The player may not have begun it
// yet, may follow it, or may have completed it with its epic buff.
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
    RandomRule UpgradeRate, GoldRate, GoldAgainRate;  ///< chances of a buff from a started line, of an epic one, of one from a completed line
    RandomRule RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend;  ///< chances that an offered buff comes a level higher
    int RecommendWeight = 0;
    Classify Recommend = Classify::None, Ignore = Classify::None;
    OwnerGroup Owner = OwnerGroup::None;
    using Candidates = std::map<Rarity, std::vector<BuffData>>;
    /// Every buff that may ever be offered, at its first level.
    Candidates AllCandidates() const;
    int GetRecommendWeight(const BuffData& buff) const;
    /// Writes all candidates to the log, with their weights: for designers.
    void Log() const;

    FIELDS(UpgradeRate, GoldRate, GoldAgainRate, RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend, RecommendWeight, Recommend, Ignore,
           Owner)
};

class RogueBuffPool {
public:
    RogueBuffPool(const RogueRandomConfig& config, const BuffManager& run);

    /// Returns up to three different buffs, in random order.
    std::vector<BuffData> Select();
    /// Whether anything is left to offer.
    bool HasOffer();

private:
    static constexpr size_t OFFER = 3;
    /// Selects buffs by their rarity, and by the level of their line (`BuffManager::TagLevel`) from `lowest` to `highest`.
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
    /// Draws a buff of the group by weight; null if the group is empty.
    BuffData* Draw(const Group& group);
    void Add(BuffData* buff);
    void DrawBehindEpic();  ///< from completed lines
    void RaiseSome();  ///< raises the level of some offered buffs

    const RogueRandomConfig& config_;
    const BuffManager& run_;
    RogueRandomConfig::Candidates canUseBuffs_;
    std::vector<BuffData*> offer_;
    RandomExecutor upgrade_, gold_, goldAgain_, raise_, raiseOnMainTag_, raiseOnRecommend_;
};

}  // namespace Vantorel::Buff
