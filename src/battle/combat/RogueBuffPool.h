// Picks at random up to three buffs that are offered to the player. He takes one of them.
//
// All buffs with the same main tag form a series. The player begins a series with his first buff from it, and completes it with its epic buff.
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
    /// Chances that certain buffs are offered. `UpgradeRate`: a further buff from a series (buffs with the same main tag) that the player has begun.
    /// `GoldRate`: the epic buff that completes a series. `GoldAgainRate`: a further buff from a completed series.
    RandomRule UpgradeRate, GoldRate, GoldAgainRate;
    /// Chances that an offered buff starts above its first level. `RarityUpgradeOnMainTag` is for buffs with the same main tag as a buff of the
    /// player. `RarityUpgradeOnRecommend` is for other buffs that have one of the tags in `Recommend`. `RarityRate` is for all the rest.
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
    /// Returns whether `Select` is certain to offer a buff. If not, `Select` may still offer one by chance.
    bool HasOffer();

private:
    static constexpr size_t OFFER = 3;
    /// Describes a group of buffs, from which one is picked at random: available buffs of this rarity. The player's level in the buff's main tag
    /// (`BuffManager::TagLevel`) must be from `lowest` to `highest`.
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
    /// Picks a buff of this group at random, by weight. Returns null if the group is empty.
    BuffData* Draw(const Group& group);
    void Add(BuffData* buff);
    /// Offers another buff with the main tag of an epic buff that the player has. The offered buff usually starts at its second level. No-op if there
    /// is no such buff.
    void DrawBehindEpic();
    void RaiseSome();  ///< raises the level of some offered buffs by one or two

    const RogueRandomConfig& config_;
    const BuffManager& run_;
    RogueRandomConfig::Candidates canUseBuffs_;
    std::vector<BuffData*> offer_;
    RandomExecutor upgrade_, gold_, goldAgain_, raise_, raiseOnMainTag_, raiseOnRecommend_;
};

}  // namespace Vantorel::Buff
