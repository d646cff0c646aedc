// The rogue buffs that can be offered to the player. Each has an id, texts, and one asset for each rarity.
//
// The groups at the end of this file are lists from which the offered buffs are picked at random.
#pragma once

#include <string>
#include <vector>

#include "battle/combat/RogueBuffs.h"
#include "core/data/DisplayTexts.h"

namespace Vantorel {

struct BuffInfo {
    IconTextKey iconText;
    Rogue::BuffRef normalBuff, rareBuff, epicBuff;
    /// Returns this buff's version for the rarity: `normalBuff`, `rareBuff` or `epicBuff`. Null for any other rarity.
    Rogue::BuffRef GetBuff(Rarity rarity) const;
    FIELDS(iconText, normalBuff, rareBuff, epicBuff)
};

struct RogueConfig : engine::DataAsset {
    /// Colours behind the icons of the buffs with which a level begins: `buffColor` for those that help the player, `debuffColor` for the others.
    engine::Color buffColor, debuffColor;
    engine::OrderedMap<Rarity, engine::Color> buffColors;
    engine::OrderedMap<int, BuffInfo> buffs;  ///< the rogue buffs, by `BuffSelectResult::skillID`
    const BuffInfo* GetBuff(int id) const;

    static const RogueConfig& Inst();
    FIELDS(buffColor, debuffColor, buffColors, buffs)
};

/// A rogue buff that can be offered to the player. `weight`: how likely it is picked, compared with the other candidates.
struct BuffSelectResult {
    int skillID = 0;
    Rarity rarity = Rarity::Normal;
    int level = 0;
    float weight = 0;

    const BuffInfo* RawBuff() const;
    Rogue::BuffRef buffData() const;
    engine::AssetRef<engine::Sprite> Icon() const;
    std::string Name() const;
    std::string Detail() const;
    FIELDS(skillID, rarity, level, weight)
};

namespace Rogue {

struct BuffPresetGroup : engine::DataAsset {
    std::vector<BuffSelectResult> buffs;
    FIELDS(buffs)
};

struct BuffRandomGroup : engine::DataAsset {
    std::vector<engine::AssetRef<BuffPresetGroup>> presets;
    int maxLen = 3;
    /// Picks at random one buff from each entry of `presets`, up to `maxLen` buffs. No id is picked twice, and the order is random.
    std::vector<BuffSelectResult> Select() const;
    FIELDS(presets, maxLen)
};

struct RogueBuffSelectGroup : engine::DataAsset {
    std::vector<BuffRef> buffPool;
    /// Returns the buffs of all groups in one list, each buff only once.
    static std::vector<BuffRef> Merge(const std::vector<engine::AssetRef<RogueBuffSelectGroup>>& groups);
    FIELDS(buffPool)
};

}  // namespace Rogue
}  // namespace Vantorel
