// Draws up to three buffs, from which the player picks one. All buffs with the same main tag form a line. The player completes a line by picking its
// epic buff.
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
    /// Chances that an offer contains certain buffs. `UpgradeRate`: one of a line that the player has begun; `GoldRate`: an epic buff;
    /// `GoldAgainRate`: one of a line that he has completed.
    RandomRule UpgradeRate, GoldRate, GoldAgainRate;
    /// Chances that an offered buff is raised by a level. `RarityUpgradeOnMainTag`: for buffs of a line that the player has begun;
    /// `RarityUpgradeOnRecommend`: for other buffs with a tag of `Recommend`; `RarityRate`: for all others.
    RandomRule RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend;
    int RecommendWeight = 0;
    Classify Recommend = Classify::None, Ignore = Classify::None;
    OwnerGroup Owner = OwnerGroup::None;
    using Candidates = std::map<Rarity, std::vector<BuffData>>;
    /// Returns every buff that these rules can ever offer, at its first level, by rarity.
    Candidates AllCandidates() const;
    int GetRecommendWeight(const BuffData& buff) const;
    /// Writes all buffs that these rules can offer to the log with their weights, for designers.
    void Log() const;

    FIELDS(UpgradeRate, GoldRate, GoldAgainRate, RarityRate, RarityUpgradeOnMainTag, RarityUpgradeOnRecommend, RecommendWeight, Recommend, Ignore,
           Owner)
};

class RogueBuffPool {
public:
    RogueBuffPool(const RogueRandomConfig& config, const BuffManager& run);

    /// Returns up to three different buffs, in random order.
    std::vector<BuffData> Select();
    /// Returns whether `Select` is certain to return a buff.
    bool HasOffer();

private:
    static constexpr size_t OFFER = 3;
    /// Describes a group of buffs to draw from: buffs of one rarity, if the player's level in their main tag is from `lowest` to `highest` (see
    /// `BuffManager::TagLevel`).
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
    void DrawBehindEpic();  ///< adds a buff from a line that the player has completed with its epic buff; usually raised by a level
    void RaiseSome();  ///< raises some of the offered buffs by one or two levels

    const RogueRandomConfig& config_;
    const BuffManager& run_;
    RogueRandomConfig::Candidates canUseBuffs_;
    std::vector<BuffData*> offer_;
    RandomExecutor upgrade_, gold_, goldAgain_, raise_, raiseOnMainTag_, raiseOnRecommend_;
};

}  // namespace Vantorel::Buff
