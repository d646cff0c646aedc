// Draws the buffs, up to three, from which the player picks one. All buffs with the same main tag form a line. The player completes a line by picking
// its epic buff.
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
    RandomRule UpgradeRate, GoldRate,
        GoldAgainRate;  ///< chance to offer a buff from a line that the player has begun; an epic buff; a buff from a line that he has completed
    RandomRule RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend;  ///< chances that an offered buff comes one level higher
    int RecommendWeight = 0;
    Classify Recommend = Classify::None, Ignore = Classify::None;
    OwnerGroup Owner = OwnerGroup::None;
    using Candidates = std::map<Rarity, std::vector<BuffData>>;
    /// Returns every buff that may ever be offered, at its first level.
    Candidates AllCandidates() const;
    int GetRecommendWeight(const BuffData& buff) const;
    /// Writes all buffs that may be offered to the log, with their weights: for designers.
    void Log() const;

    FIELDS(UpgradeRate, GoldRate, GoldAgainRate, RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend, RecommendWeight, Recommend, Ignore,
           Owner)
};

class RogueBuffPool {
public:
    RogueBuffPool(const RogueRandomConfig& config, const BuffManager& run);

    /// Returns up to three different buffs, in random order.
    std::vector<BuffData> Select();
    /// Returns whether any buff is left to offer.
    bool HasOffer();

private:
    static constexpr size_t OFFER = 3;
    /// Describes buffs to draw from: those of one rarity whose line (main tag) the player has at a level from `lowest` to `highest`; see
    /// `BuffManager::TagLevel`.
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
    /// Draws a buff of this group at random, by weight; null if the group is empty.
    BuffData* Draw(const Group& group);
    void Add(BuffData* buff);
    void DrawBehindEpic();  ///< adds a buff from a line that the player has completed with its epic buff
    void RaiseSome();  ///< raises some of the offered buffs by a level

    const RogueRandomConfig& config_;
    const BuffManager& run_;
    RogueRandomConfig::Candidates canUseBuffs_;
    std::vector<BuffData*> offer_;
    RandomExecutor upgrade_, gold_, goldAgain_, raise_, raiseOnMainTag_, raiseOnRecommend_;
};

}  // namespace Vantorel::Buff
