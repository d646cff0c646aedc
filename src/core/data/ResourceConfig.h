// Icons and texts with which the UI shows items, features, abilities, skins and skills. Also what a skin brings into battle: the character's figure
// and a buff.
#pragma once

#include "core/data/BallTable.h"
#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"

namespace Vantorel {

struct SkinConfig {
    TemplateRef prefab;
    ItemType itemType = ItemType::DefaultSkin;
    BuffData skillBuff;  ///< the buff that the character has while he wears this skin

    const ItemConfig* config() const;
    std::string Description() const;
    FIELDS(prefab, itemType, skillBuff)
};

struct ResourceConfig : engine::DataAsset {
    engine::OrderedMap<ItemType, ItemConfig> itemInfo;
    engine::OrderedMap<ExternalSystem, ItemConfig> externalInfo;
    engine::OrderedMap<UpgrageType, ItemConfig> abilityInfo;
    engine::OrderedMap<CharacterSkin, SkinConfig> skinInfo;
    engine::OrderedMap<CharacterSkill, CharacterSkillConfig> characterSkillInfo;
    /// Icons for the reactions of two elements. The key is the id of the buff that enables the reaction.
    engine::OrderedMap<int, engine::AssetRef<engine::Sprite>> elementReactionInfo;
    engine::OrderedMap<BaseAbility, ItemConfig> baseAbilityInfo;
    OverrideLevelConfig<OverrideBackgroundConfig<engine::AssetRef<engine::Sprite>>> challengeBackground;

    /// Returns the icon and the texts of an item. If there is no entry, logs an error and returns null. The overloads do the same for other types.
    const ItemConfig* GetConfig(ItemType type) const { return Find(itemInfo, type, "Item"); }
    const ItemConfig* GetConfig(ExternalSystem type) const { return Find(externalInfo, type, "Item"); }
    const ItemConfig* GetConfig(UpgrageType type) const { return Find(abilityInfo, type, "Item"); }
    const ItemConfig* GetConfig(BaseAbility type) const { return Find(baseAbilityInfo, type, "Item"); }
    const SkinConfig* GetConfig(CharacterSkin type) const { return Find(skinInfo, type, "Skin"); }
    const CharacterSkillConfig* GetConfig(CharacterSkill type) const { return Find(characterSkillInfo, type, "Skill"); }

    FIELDS(itemInfo, externalInfo, abilityInfo, skinInfo, characterSkillInfo, elementReactionInfo, baseAbilityInfo, challengeBackground)

private:
    template <class K, class V>
    static const V* Find(const engine::OrderedMap<K, V>& map, K key, const char* kind) {
        const V* found = map.Find(key);
        if (!found) engine::LogError("{} Not Find : {}", kind, engine::NameOf(key));
        return found;
    }
};

}  // namespace Vantorel
