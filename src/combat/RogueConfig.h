// Rogue buffs as designers offer them: the asset of each rarity under one id, its texts, and groups to draw from.
#pragma once

#include <string>
#include <vector>

#include "combat/RogueBuffs.h"
#include "core/data/DisplayTexts.h"

namespace Vantorel {

struct BuffInfo {
    IconTextKey iconText;
    Rogue::BuffRef normalBuff, rareBuff, epicBuff;
    /// Null for other rarities.
    Rogue::BuffRef GetBuff(Rarity rarity) const;
    FIELDS(iconText, normalBuff, rareBuff, epicBuff)
};

struct RogueConfig : engine::DataAsset {
    engine::Color buffColor, debuffColor;  ///< icons of a level's own rules, by whom they help
    engine::OrderedMap<Rarity, engine::Color> buffColors;
    engine::OrderedMap<int, BuffInfo> buffs;  ///< by id
    const BuffInfo* GetBuff(int id) const;

    static const RogueConfig& Inst();
    FIELDS(buffColor, debuffColor, buffColors, buffs)
};

/// One offer.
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
    /// One of each group while there is room; no id twice, in any order.
    std::vector<BuffSelectResult> Select() const;
    FIELDS(presets, maxLen)
};

struct RogueBuffSelectGroup : engine::DataAsset {
    std::vector<BuffRef> buffPool;
    /// Each buff once.
    static std::vector<BuffRef> Merge(const std::vector<engine::AssetRef<RogueBuffSelectGroup>>& groups);
    FIELDS(buffPool)
};

}  // namespace Rogue
}  // namespace Vantorel
