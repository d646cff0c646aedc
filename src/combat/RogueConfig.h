// The rogue buffs that can be offered: for each id its texts and one asset for each rarity; and the groups from which offers are drawn.
#pragma once

#include <string>
#include <vector>

#include "combat/RogueBuffs.h"
#include "core/data/DisplayTexts.h"

namespace Vantorel {

struct BuffInfo {
    IconTextKey iconText;
    Rogue::BuffRef normalBuff, rareBuff, epicBuff;
    /// Returns the buff of this rarity; null unless the rarity is normal, rare or epic.
    Rogue::BuffRef GetBuff(Rarity rarity) const;
    FIELDS(iconText, normalBuff, rareBuff, epicBuff)
};

struct RogueConfig : engine::DataAsset {
    engine::Color buffColor, debuffColor;  ///< colours for the icons of a level's own buffs: those that help the player, and those that hinder him
    engine::OrderedMap<Rarity, engine::Color> buffColors;
    engine::OrderedMap<int, BuffInfo> buffs;  ///< the buffs, by id
    const BuffInfo* GetBuff(int id) const;

    static const RogueConfig& Inst();
    FIELDS(buffColor, debuffColor, buffColors, buffs)
};

/// One offered rogue buff.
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
    /// Draws one buff from each entry of `presets`, up to `maxLen` buffs. No id comes twice; the order is random.
    std::vector<BuffSelectResult> Select() const;
    FIELDS(presets, maxLen)
};

struct RogueBuffSelectGroup : engine::DataAsset {
    std::vector<BuffRef> buffPool;
    /// Returns the buffs of all groups, each only once.
    static std::vector<BuffRef> Merge(const std::vector<engine::AssetRef<RogueBuffSelectGroup>>& groups);
    FIELDS(buffPool)
};

}  // namespace Rogue
}  // namespace Vantorel
